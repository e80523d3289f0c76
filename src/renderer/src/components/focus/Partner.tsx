import { othersPetLook, readPetLook } from '../../../../shared/pet/look';
import { clamp } from '../../../../shared/read';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { OthersPet } from '../pet/OthersPet';

/** Seven stars in an arc from one pet to the other. */
const STARS = Array.from({ length: 7 }, (_, n) => 0.08 + n * 0.14).map((t) => [20 + 290 * t, 96 - 296 * t * (1 - t)]);
const RAYS = 'm0-7 2 5 5 2-5 2-2 5-2-5-5-2 5-2z';

/** The partner beside the user, and the stars between the two, which light up as their time passes. */
export function Partner() {
  const t = useT();
  const look = othersPetLook(readPetLook(useTovrin(({ cofocus }) => cofocus.session?.partner_pet)));
  const paused = useTovrin(({ cofocus }) => cofocus.session?.partner_paused === true);
  const ownPaused = useTovrin(({ timer }) => timer?.isRunning === false);
  const lit = useTovrin(({ timer }) =>
    timer?.total ? Math.floor(clamp(1 - timer.remaining / timer.total, 0, 1) * STARS.length) : 0,
  );
  return (
    <>
      <svg className="duo-arc" viewBox="0 0 330 100" aria-hidden="true">
        <path className="thread" d={`M${STARS.join('L')}`} />
        {STARS.map(([x, y], n) =>
          n < lit ? (
            <path key={x} className="star" d={`M${x} ${y}${RAYS}`} />
          ) : (
            <circle key={x} className="dim" cx={x} cy={y} r="2.4" />
          ),
        )}
      </svg>
      <div className={`duo-partner ${paused ? 'is-paused' : ''} ${look.skin === 'plus' ? '' : 'is-free'}`}>
        <span className="duo-feet" />
        {/* One with eyes and a mouth of its own keeps them. */}
        <OthersPet pet={look} size="fill" expression={look.skin === 'plus' ? 'focus' : undefined} />
      </div>
      {ownPaused && <span className="duo-pause is-own">{t('cofocus.inPause')}</span>}
      {paused && <span className="duo-pause">{t('cofocus.inPause')}</span>}
    </>
  );
}
