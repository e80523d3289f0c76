import { useEffect, useRef, useState } from 'react';
import type { Cheer, CheerReply } from '../../../../../shared/cheers';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { useBackHandler } from '../../kit/backHandler';
import { useMask } from '../../kit/mask';
import { reducedMotion } from '../../kit/motion';
import { PrivateLine } from '../../kit/Private';
import { Blob } from '../../pet/Blob';
import { usePetMood } from '../../pet/usePetMood';
import { answerCheer } from './answer';
import { CheerSender } from './CheerSender';
import { CheerWords } from './CheerShortDialog';

/**
 * A friend's pet brings a cheer in person
 *
 *     enter ──> present ──> exitSender ──> exitReceiver ──> (over)
 *       └───── later ───────────^
 */
type Phase = 'enter' | 'present' | 'exitSender' | 'exitReceiver';

const LASTS_MS: Partial<Record<Phase, number>> = { enter: 3000, exitSender: 2000, exitReceiver: 900 };
const NEXT: Partial<Record<Phase, Phase>> = { enter: 'present', exitSender: 'exitReceiver' };

/** It stands on the focus tab, in place of all else. */
export function CheerScene({ cheer }: { cheer: Cheer }) {
  const t = useT();
  const [phase, setPhase] = useState<Phase>(() => (reducedMotion() ? 'present' : 'enter'));
  const waits = phase === 'enter' || phase === 'present';
  useEffect(() => {
    const lasts = LASTS_MS[phase];
    if (lasts === undefined) return;
    const go = () => {
      const next = NEXT[phase];
      if (next) setPhase(next);
      else useTovrin.setState({ cheerDeliver: null });
    };
    const timer = setTimeout(go, reducedMotion() ? 0 : lasts);
    return () => clearTimeout(timer);
  }, [phase]);

  const later = () => setPhase('exitSender');
  useBackHandler(waits, later);
  const answer = (reply?: CheerReply) => {
    later();
    void answerCheer(cheer, reply);
  };
  // Small pets of this skin are drawn without the room around them.
  const isFree = !cheer.from_deleted && cheer.from_pet?.skin !== 'plus';
  const face = phase === 'enter' ? 'neutral' : (cheer.face ?? 'delighted');
  return (
    <div className={`cheer-scene is-${phase}`}>
      <span className="feet" />
      <div className="cheer-own">
        <OwnPet phase={phase} />
      </div>
      {phase !== 'exitReceiver' && (
        <div className={`cheer-guest ${isFree ? 'is-free' : ''}`}>
          <div>
            <CheerSender cheer={cheer} size={isFree ? 220 : 240} face={face} />
          </div>
        </div>
      )}
      {phase === 'present' && <Bubble cheer={cheer} onAnswer={answer} />}
      {waits && (
        <Button look="bare" className="cheer-later" onClick={later}>
          {t('cheer.deliver.later')}
        </Button>
      )}
    </div>
  );
}

const OWN_FACES = { enter: 'surprised', present: 'excited', exitSender: 'excited', exitReceiver: 'delighted' } as const;

const OwnPet = ({ phase }: { phase: Phase }) => (
  <Blob mood={usePetMood()} expression={OWN_FACES[phase]} gaze={phase === 'exitReceiver' ? 'center' : 'right'} />
);

interface BubbleProps {
  cheer: Cheer;
  /** Without a reply it is ignored. */
  onAnswer: (reply?: CheerReply) => void;
}

/** It opens by itself, and takes the focus as a whole: a key that was meant for something else answers nothing. */
function Bubble({ cheer, onAnswer }: BubbleProps) {
  const t = useT();
  const mask = useMask();
  const box = useRef<HTMLDivElement>(null);
  useEffect(() => box.current?.focus({ preventScroll: true }), []);
  return (
    <div
      ref={box}
      className="cheer-bubble"
      role="dialog"
      aria-label={t('cheer.drawer.title', { name: mask(cheer.from) })}
      tabIndex={-1}
    >
      <small>
        <PrivateLine render={(p) => t('cheer.courier.from', { name: p(cheer.from) })} />
      </small>
      <CheerWords cheer={cheer} onRespond={onAnswer} onIgnore={() => onAnswer()} />
      <svg width="24" height="26" aria-hidden>
        <path d="M3 0H21L13 24Q12 26 11 24Z" />
      </svg>
    </div>
  );
}
