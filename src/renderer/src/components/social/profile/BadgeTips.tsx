import { type RefObject, useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { useT } from '../../../useT';
import { AchievementIcon } from '../../badges/AchievementIcon';

const WIDTH = 230;
const GAP = 8;
/** So much room is kept for it above the lower edge of the window. */
const HEIGHT = 70;

interface Pointed {
  badge: HTMLElement;
  x: number;
  y: number;
}

/** Says beside the pointer how far the badge is that it rests on. It moves alone: the wall is large. */
export function BadgeTips({ wall }: { wall: RefObject<HTMLElement | null> }) {
  const t = useT();
  const [pointed, point] = useState<Pointed>();
  useEffect(() => {
    const element = wall.current;
    if (!element) return;
    const listening = new AbortController();
    const { signal } = listening;
    const follow = ({ target, clientX: x, clientY: y, pointerType }: PointerEvent) => {
      const badge = target instanceof Element && target.closest<HTMLElement>('[data-badge]');
      point(badge && pointerType !== 'touch' ? { badge, x, y } : undefined);
    };
    element.addEventListener('pointermove', follow, { signal });
    element.addEventListener('pointerleave', () => point(undefined), { signal });
    // A badge that scrolls away from under the pointer is no longer the one that the tooltip names.
    window.addEventListener('scroll', () => point(undefined), { capture: true, signal });
    return () => listening.abort();
  }, [wall]);

  const { badge: id, percent } = pointed?.badge.dataset ?? {};
  if (!pointed || !id) return null;
  const { x, y } = pointed;
  const side = x + GAP + WIDTH > window.innerWidth ? { right: window.innerWidth - x + GAP } : { left: x + GAP };
  return createPortal(
    <div
      className="tip badge-tip"
      aria-hidden="true"
      style={{ ...side, top: Math.max(GAP, Math.min(y + GAP, window.innerHeight - HEIGHT)), maxWidth: WIDTH }}
    >
      <AchievementIcon id={id} unlocked={percent === undefined} size={36} />
      <span>
        <b>{t(`achv.${id}` as 'achv.focus1')}</b>
        {percent === undefined ? (
          t('hall.earned')
        ) : (
          <>
            <span className="progress">
              <i style={{ width: `${percent}%` }} />
            </span>
            <span className="num">{t('profile.progressPct', { n: percent })}</span>
          </>
        )}
      </span>
    </div>,
    document.body,
  );
}
