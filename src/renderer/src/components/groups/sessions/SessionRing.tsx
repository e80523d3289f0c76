/*
 * Draws the progress of a session as an SVG ring with a short text inside. Arc and text share the
 * same elapsed seconds, taken from the room that is passed in. No clock runs here, so the ring
 * moves only when the caller hands over newer numbers.
 */
import { Fragment } from 'react';
import { lettersOf } from '../../../../../shared/letters';
import type { GroupRoom } from '../../../store/others/groupRooms';
import { useT } from '../../../useT';

const SIDE = 52;
/**
 * With the stroke of 4, the outer edge lies at 24 + 2 = 26, half of SIDE, so nothing is cut off.
 */
const RADIUS = 24;
/**
 * About 150.8. One dash of this length covers the circle, and the offset hides the part that is
 * still to come.
 */
const LENGTH = 2 * Math.PI * RADIUS;

/** How far a session is, as it was last heard of. A timeless one is always whole. */
export function SessionRing({ room }: { room: Pick<GroupRoom, 'kind' | 'minutes' | 'remaining'> }) {
  const t = useT();
  const { kind, minutes = 0, remaining } = room;
  // In seconds, and 0 before the start. With 25 minutes and 600 seconds left it is 1500 - 600 =
  // 900, shown as 15 minutes.
  const elapsed = remaining === undefined ? 0 : Math.max(0, minutes * 60 - remaining);
  // Those 900 of 1500 seconds give 0.6. Without minutes it is 0, which avoids a division by zero.
  const share = kind === 'timeless' ? 1 : minutes > 0 ? Math.min(1, elapsed / (minutes * 60)) : 0;
  return (
    <div className={`session-ring is-${kind}`}>
      <svg width={SIDE} height={SIDE} viewBox={`0 0 ${SIDE} ${SIDE}`} fill="none" strokeWidth="4" aria-hidden="true">
        <circle className="track" cx={SIDE / 2} cy={SIDE / 2} r={RADIUS} />
        {share > 0 && (
          <circle
            className="arc"
            cx={SIDE / 2}
            cy={SIDE / 2}
            r={RADIUS}
            strokeDasharray={LENGTH}
            strokeDashoffset={LENGTH * (1 - share)}
          />
        )}
      </svg>
      <p>
        {kind === 'timeless' ? (
          <span>
            <Halved word={t('groups.session.timeless')} />
          </span>
        ) : remaining === undefined ? (
          t('unit.mShort', { n: minutes })
        ) : (
          <>
            {t('unit.mShort', { n: Math.floor(elapsed / 60) })}
            <small>{t('groups.session.outOf', { m: minutes })}</small>
          </>
        )}
      </p>
    </div>
  );
}

/** The ring is narrow: a word of more letters may break in its middle. */
const FITTING_LETTERS = 5;

/**
 * Seven letters may break after the fourth; for five or fewer the second half is empty.
 */
const Halved = ({ word }: { word: string }) =>
  word.split(' ').map((part, at) => {
    const letters = lettersOf(part);
    const middle = letters.length > FITTING_LETTERS ? Math.ceil(letters.length / 2) : letters.length;
    return (
      // biome-ignore lint/suspicious/noArrayIndexKey: the words of a text never change places.
      <Fragment key={at}>
        {at > 0 && ' '}
        {letters.slice(0, middle).join('')}
        <wbr />
        {letters.slice(middle).join('')}
      </Fragment>
    );
  });
