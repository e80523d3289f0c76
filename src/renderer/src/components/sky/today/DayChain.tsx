import { memo, type RefObject, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { SkyDay, SkyMoment } from '../../../../../shared/sky/sky';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { useMask } from '../../kit/mask';
import { Blob } from '../../pet/Blob';
import { COMPANION_PET, type CompanionPlace, companionFace, companionLineKey, placeCompanion } from './companion';
import { MomentLight } from './MomentLight';
import { companionProgress, momentDetail, momentText, sortMoments, timeOf } from './moments';
import { useDotTip } from './useDotTip';
import { useWalk } from './useWalk';

interface DayChainProps {
  day: SkyDay | null;
  moments: readonly SkyMoment[];
  /** The shape can be finished now. */
  canFinish?: boolean;
}

/** The day's moments, one below the other, with the pet beside those that are seen. */
export function DayChain({ day, moments, canFinish = false }: DayChainProps) {
  const chain = useRef<HTMLDivElement>(null);
  const bubble = useRef<HTMLParagraphElement>(null);
  const place = useCompanionPlace(chain, bubble, moments);
  return (
    <div ref={chain} className="day-chain">
      <MomentLog moments={moments} />
      <Companion day={day} canFinish={canFinish} place={place} bubble={bubble} />
    </div>
  );
}

const MomentLog = memo(function MomentLog({ moments }: Pick<DayChainProps, 'moments'>) {
  const t = useT();
  const mask = useMask();
  const zone = useTovrin((state) => state.tz);
  const sorted = useMemo(() => sortMoments(moments), [moments]);
  const told = sorted.map((moment, nth) => ({
    ...moment,
    id: moment.id || String(nth),
    time: timeOf(moment.ts, zone),
    label: momentDetail(t, moment, mask),
  }));
  const { list, entry } = useWalk(told.length);
  const { bind, tip } = useDotTip(told);
  if (sorted.length === 0) return null;
  return (
    <>
      <ul {...list} aria-label={t('skyCoach.s3.title')}>
        {told.map((moment, nth) => {
          const { time, label } = moment;
          const { onFocus, ...rest } = bind(moment);
          const stop = entry(nth);
          return (
            <li
              key={moment.id}
              aria-label={`${time} ${label}`}
              {...stop}
              {...rest}
              onFocus={(event) => {
                stop.onFocus(event);
                onFocus(event);
              }}
            >
              <time className="num">{time}</time>
              <MomentLight {...moment} size={11} />
              <span className="cut">{momentText(t, moment, mask)}</span>
            </li>
          );
        })}
      </ul>
      {tip}
    </>
  );
});

interface CompanionProps extends Pick<DayChainProps, 'day' | 'canFinish'> {
  /** Null until it is known. */
  place: CompanionPlace | null;
  bubble: RefObject<HTMLParagraphElement | null>;
}

function Companion({ day, canFinish, place, bubble }: CompanionProps) {
  const t = useT();
  const discovered = day?.discovered === true;
  const ratio = companionProgress(day);
  const states = {
    'is-below': place && !place.bubbleAbove,
    'is-wide': place?.bubbleWide,
    'is-away': place && !place.bubbleShown,
    'is-found': discovered,
  };
  const names = Object.entries(states).flatMap(([name, on]) => (on ? name : []));
  return (
    <div
      className="chain-pet"
      style={place ? { transform: `translateY(${place.top}px)` } : { visibility: 'hidden' }}
      aria-hidden={!place}
    >
      <div>
        <Blob mood="idle" size={COMPANION_PET} expression={companionFace(ratio, discovered)} />
        <p ref={bubble} className={['chain-bubble', ...names].join(' ')}>
          {t(companionLineKey(ratio, discovered, canFinish))}
        </p>
      </div>
    </div>
  );
}

/** The element in which the chain scrolls. */
function viewOf(chain: Element): Element | null {
  for (let up = chain.parentElement; up && up !== document.body; up = up.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(up).overflowY)) return up;
  }
  return null;
}

/** Measured after layout, and with whatever changes it: once a frame at most. */
function useCompanionPlace(
  chainRef: RefObject<HTMLDivElement | null>,
  bubbleRef: RefObject<HTMLParagraphElement | null>,
  moments: readonly SkyMoment[],
): CompanionPlace | null {
  const [place, setPlace] = useState<CompanionPlace | null>(null);
  const before = useRef({ wide: false, narrowH: 0 });
  // biome-ignore lint/correctness/useExhaustiveDependencies: other moments are other rows.
  useLayoutEffect(() => {
    const { current: chain } = chainRef;
    const { current: bubble } = bubbleRef;
    if (!chain || !bubble) return;
    const view = viewOf(chain);

    function measure(): void {
      const rows = chain?.querySelectorAll('li') ?? [];
      const [first, last] = [rows[0], rows[rows.length - 1]];
      if (!chain || !first || !last) return;
      const { top, height } = chain.getBoundingClientRect();
      const middle = (row: Element) => {
        const box = row.getBoundingClientRect();
        return box.top + box.height / 2 - top;
      };
      const seen = view?.getBoundingClientRect() ?? { top: 0, bottom: window.innerHeight };
      const bubbleH = bubble?.offsetHeight ?? 0;
      if (!before.current.wide && bubbleH > 0) before.current.narrowH = bubbleH;
      const bandTop = Math.max(0, seen.top - top);
      const bandBottom = seen.bottom - top;
      const next = placeCompanion({
        firstY: middle(first),
        lastY: middle(last),
        visTop: bandTop,
        visBottom: Math.min(height, bandBottom),
        bandTop,
        bandBottom,
        bubbleH,
        narrowH: before.current.narrowH,
      });
      before.current.wide = next.bubbleWide;
      setPlace((known) => {
        if (!known) return next;
        const at = Math.abs(next.top - known.top) < 0.5 ? known.top : next.top;
        const isSame = (Object.keys(next) as (keyof CompanionPlace)[]).every(
          (name) => name === 'top' || next[name] === known[name],
        );
        return isSame && at === known.top ? known : { ...next, top: at };
      });
    }

    let frame = 0;
    const later = () => {
      frame ||= requestAnimationFrame(() => {
        frame = 0;
        measure();
      });
    };
    measure();
    const sizes = new ResizeObserver(later);
    sizes.observe(chain);
    sizes.observe(bubble);
    window.addEventListener('resize', later);
    window.addEventListener('scroll', later, { capture: true, passive: true });
    return () => {
      cancelAnimationFrame(frame);
      sizes.disconnect();
      window.removeEventListener('resize', later);
      window.removeEventListener('scroll', later, { capture: true });
    };
  }, [moments]);
  return place;
}
