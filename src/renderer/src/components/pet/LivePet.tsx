import { type ComponentProps, type ReactNode, Suspense, useEffect, useRef, useState } from 'react';
import type { Emotion, PetMood } from '../../../../shared/pet/look';
import { wakePet } from '../../start/stillness';
import { shownBubble } from '../../store/bubbles';
import { useTovrin } from '../../store/index';
import { usePetSpeaks } from '../bubbles/PetSays';
import { onDemand } from '../onDemand';
import { useCalmMoment } from '../useCalmMoment';
import { Blob } from './Blob';
import { IdlePetMotion, type MotionStyle } from './held/IdlePetMotion';
import { useGlance } from './useGlance';
import { usePetMood } from './usePetMood';

/** The pet's acts besides living: by itself, or because somebody plays with it. */
export interface Acts {
  /** How it takes being touched. */
  reaction?: Emotion;
  /** 0 to 1. */
  blush: number;
  /** Its eyes follow the pointer, which is near. */
  engaged: boolean;
  /** The thing that it has brought out. */
  plays: Play | null;
}

export interface Play {
  /** Put into its hand. */
  held: ReactNode;
  /** Null for a thing that only rocks. */
  motion: MotionStyle | null;
  /** The face that goes with the line. */
  face?: Emotion;
  /** Its line about the thing; empty until that is in its hand, and from when it is put away. */
  line: string;
}

const CALM: Acts = { blush: 0, engaged: false, plays: null };

const PetLife = onDemand(async () => (await import('./play/PetLife')).PetLife);

interface LivePetProps extends Pick<ComponentProps<typeof Blob>, 'cosmetics' | 'skinOverride'> {
  size?: number | 'fill';
  /** Instead of what it feels now. */
  mood?: PetMood;
  /** It gives way under the pointer. Not where a press is for the window. */
  touchable?: boolean;
  /** A page lies over it: nothing is brought out. */
  covered?: boolean;
  /** Hears what it says about the thing in its hand: nothing at first and in the end, and undefined without one. */
  onLine?: (line?: string) => void;
}

/**
 * The user's own pet where it lives: on the focus tab, on a day off, on the desktop. It can be touched, follows the
 * pointer with its eyes, and plays with little things of its own. The screen that shows it decides only where it
 * stands.
 *
 * Its face is the first that there is: that of what it says, of how it is touched, of the thing in its hand, of its mood.
 */
export function LivePet({
  size,
  touchable = false,
  covered = false,
  onLine,
  cosmetics,
  skinOverride,
  ...given
}: LivePetProps) {
  const own = usePetMood();
  const { mood = own } = given;
  const [{ reaction, blush, engaged, plays }, act] = useState(CALM);
  const pet = useRef<HTMLDivElement>(null);

  const said = useTovrin((state) => shownBubble(state)?.face);
  const speaks = usePetSpeaks();
  const reminds = useTovrin((state) => state.activeNudge !== null);
  const expression = said ?? (speaks ? undefined : reaction) ?? plays?.face;
  const follows = useTovrin((state) => state.eyeTracking && state.timer?.kind !== 'focus');
  const glance = useGlance(mood === 'idle' && !follows && !plays);

  // A short act is not for a pet at rest.
  const moment = [speaks, mood === 'celebrating', expression, plays !== null].join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each moment wakes it once.
  useEffect(wakePet, [moment]);

  const line = plays?.line;
  useEffect(() => onLine?.(line), [line, onLine]);

  return (
    <div ref={pet} className={size === 'fill' ? 'h-full' : undefined}>
      <IdlePetMotion motion={plays?.motion} className={size === 'fill' ? 'h-full' : ''}>
        <Blob
          {...{ cosmetics, skinOverride }}
          mood={mood}
          size={size}
          // Open eyes look at what it holds.
          gaze={plays && !engaged ? 'left' : glance}
          expression={expression}
          engaged={engaged}
          blush={blush}
          thinking={reminds}
          held={plays?.held}
          label={useTovrin((state) => state.petName)}
        />
      </IdlePetMotion>
      {useCalmMoment() && (
        <Suspense>
          <PetLife pet={pet} mood={mood} touchable={touchable} covered={covered} onAct={act} />
        </Suspense>
      )}
    </div>
  );
}
