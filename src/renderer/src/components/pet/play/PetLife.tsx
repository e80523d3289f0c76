/*
 * Gathers what the pet does by itself and under the pointer, and hands it up through `onAct`.
 * Touches come from `usePlayfulPet`. Idle play runs while `mayPlay` finds nothing against it in
 * the store, and `usePlays` turns its current phase into something to hold, a face and a line.
 */
import { type RefObject, useEffect, useMemo } from 'react';
import type { PetMood } from '../../../../../shared/pet/look';
import { pageMode } from '../../../start/mode';
import { shownBubble } from '../../../store/bubbles';
import { type Tovrin, useTovrin } from '../../../store/index';
import { isRestingToday } from '../../../store/timeOff';
import { sessionHere } from '../../../store/withWhom';
import { HeldObject } from '../held/HeldObject';
import { motionStyle } from '../held/motion';
import type { Acts } from '../LivePet';
import { canIdlePlay } from './idlePlay';
import { useIdlePlay } from './useIdlePlay';
import { usePlayfulPet } from './usePlayfulPet';

interface PetLifeProps {
  /** The element around the drawing. */
  pet: RefObject<HTMLElement | null>;
  mood: PetMood;
  touchable: boolean;
  covered: boolean;
  /**
   * Should keep its identity between renders, since a new function makes the effect report again.
   */
  onAct: (acts: Acts) => void;
}

/** Makes the pet more than a drawing. It draws nothing itself, so that the pet stands there before this is loaded. */
export function PetLife({ pet, mood, touchable, covered, onAct }: PetLifeProps) {
  // Selected as a boolean, so a timer that merely counts down causes no render.
  const focusing = useTovrin((state) => state.timer?.kind === 'focus');
  const eyeTracking = useTovrin((state) => state.eyeTracking);
  const { face, blush, engaged } = usePlayfulPet(pet, {
    ...{ focusing, eyeTracking },
    enabled: touchable,
    tired: mood === 'tired',
  });
  const plays = usePlays(useTovrin((state) => mayPlay(state, covered)));
  useEffect(() => onAct({ reaction: face, blush, engaged, plays }), [face, blush, engaged, plays, onAct]);
  return null;
}

function mayPlay(state: Tovrin, overlayOpen: boolean): boolean {
  const { timer, minimalist, isCelebrating, activeNudge, shown } = state;
  const session = sessionHere(state);
  // A partner whose presence is unknown counts as present.
  const gate = {
    timerKind: timer?.kind ?? null,
    resting: isRestingToday(state),
    minimalist,
    celebrating: isCelebrating,
    bubble: activeNudge !== null || shownBubble(state) !== null,
    coFocus: session !== undefined && session.partner_present !== false,
  };
  // The companion page leaves out overlays, break cards and the tour: `canIdlePlay` takes a
  // missing `onboarded` or `tourSeen` as true and the other missing reasons as absent.
  if (pageMode() === 'companion') return shown && canIdlePlay(gate);
  const { pendingBreak, pendingSessionBreak, sessionRejoin, onboarded, tourSeen } = state;
  const breakCard = Boolean(pendingBreak || pendingSessionBreak || sessionRejoin);
  return shown && canIdlePlay({ ...gate, overlayOpen, breakCard, onboarded, tourSeen });
}

function usePlays(enabled: boolean): Acts['plays'] {
  const play = useIdlePlay(enabled);
  // The same object is returned until `play` changes; otherwise the effect in `PetLife` would run
  // after each render.
  return useMemo(() => {
    if (!play) return null;
    const { key, url, motion, phase, line } = play;
    // Only a landed thing has a face and words. While it grows or leaves, the line is empty.
    const landed = phase === 'landed';
    return {
      held: <HeldObject src={url} motion={motion} landed={landed} leaving={phase === 'leaving'} />,
      motion: motion && motionStyle(key, motion),
      face: landed ? line?.face : undefined,
      line: landed ? (line?.text ?? '') : '',
    };
  }, [play]);
}
