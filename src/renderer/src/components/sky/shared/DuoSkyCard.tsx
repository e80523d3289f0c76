import { useState } from 'react';
import { coopDuoHues } from '../../../../../shared/sky/colors';
import { prng } from '../../../../../shared/sky/random';
import type { CoopChallenge } from '../../../store/others/coopState';
import type { Friend } from '../../../store/others/friends';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { useMask } from '../../kit/mask';
import { Question } from '../../kit/Question';
import { FriendFace } from '../../social/friends/FriendFace';
import { SkyCard } from '../art/frames';
import { paint } from '../art/paints';
import { duoStopped, mayRejoin, STOPPED_TEXT } from './duo';

interface DuoSkyCardProps {
  sky: CoopChallenge;
  /** The partner, where they are among the user's friends. */
  friend?: Friend;
  busy: boolean;
  onOpen: () => void;
  onLeave: () => void;
  onRejoin?: () => void;
}

/** A sky for two that runs. */
export function DuoSkyCard({ sky, friend, busy, onOpen, onLeave, onRejoin }: DuoSkyCardProps) {
  const t = useT();
  const mask = useMask();
  const [leaving, setLeaving] = useState(false);
  const { partnerName, partnerStranger, dotCount = 0 } = sky;
  const title = partnerStranger
    ? t('coop.duoTitleStranger')
    : partnerName
      ? t('coop.duoTitleWith', { name: mask(partnerName) })
      : t('coop.duoTitle');
  const stopped = duoStopped(sky);
  const footnote = stopped && t(STOPPED_TEXT[stopped]);
  return (
    <>
      <SkyCard
        className="night-low"
        title={title}
        subtitle={t('coop.starsSoFar', { count: dotCount })}
        leading={friend && <FriendFace {...friend} online={undefined} size={32} />}
        footnote={footnote}
        ariaLabel={footnote ? `${title}: ${footnote}` : title}
        onClick={onOpen}
        action={
          sky.abandoned ? (
            onRejoin &&
            mayRejoin(sky) && (
              <Button size="sm" disabled={busy} onClick={onRejoin}>
                {t('coop.rejoin')}
              </Button>
            )
          ) : (
            <Button size="sm" disabled={busy} onClick={() => setLeaving(true)}>
              {t('coop.leave')}
            </Button>
          )
        }
      >
        <Strewn seed={sky.id} count={dotCount} />
      </SkyCard>
      {leaving && <StepAwayDialog onConfirm={onLeave} onClose={() => setLeaving(false)} />}
    </>
  );
}

interface StepAwayDialogProps {
  onConfirm: () => void;
  onClose: () => void;
}

const StepAwayDialog = ({ onConfirm, onClose }: StepAwayDialogProps) => {
  const t = useT();
  return (
    <Question
      title={t('coop.stepAway.title')}
      yes={t('coop.leave')}
      no={t('common.cancel')}
      onYes={onConfirm}
      onClose={onClose}
    >
      {t('coop.stepAway.body')}
      <span className="mt-3 block text-muted">{t('coop.stepAway.rule')}</span>
    </Question>
  );
};

/** More would only be a fog. */
const MOST = 60;
/** Steps of this length, wound round, leave no large gap, however many there are. */
const GOLDEN = 0.618034;

/** As many stars as the two have lit. Their places say nothing of the shape, and stay while more come. */
function Strewn({ seed, count }: { seed: number; count: number }) {
  const draw = prng(seed);
  const hues = coopDuoHues(String(seed));
  const stars = Array.from({ length: Math.min(count, MOST) }, (_, nth) => {
    const x = 3 + 94 * ((0.31 + (nth + 1) * GOLDEN) % 1);
    const y = draw() * 60 + (Math.abs(x - 50) / 50) * 30;
    return { x: `${x}%`, y: `${y}%`, color: hues[nth % 2] as string, key: nth };
  });
  return (
    <svg className="night-stars" aria-hidden="true">
      {stars.map(({ key, x, y, color }) => (
        <g key={key}>
          <circle cx={x} cy={y} r={17} fill={paint('halo', color)} />
          <circle cx={x} cy={y} r={3} fill={paint('star', color)} />
          <circle cx={x} cy={y} r={1.3} fill="#fff" />
        </g>
      ))}
    </svg>
  );
}
