import { inOrder } from '../../../../../shared/sky/build';
import type { SkyDay, SkyDot } from '../../../../../shared/sky/sky';
import { useTovrin } from '../../../store/index';
import { usePlacedDots } from '../art/ConstellationArt';
import { timeOf } from './moments';
import { useDotTip } from './useDotTip';
import { useWalk } from './useWalk';

interface ToldStarsProps {
  day: SkyDay;
  /** Names the stars for screen readers. */
  label: string;
  tell: (dot: SkyDot) => string;
}

/** Lies over a drawing and says what lit each star. */
export function ToldStars({ day, label, tell }: ToldStarsProps) {
  const zone = useTovrin((state) => state.tz);
  const dots = usePlacedDots(day)
    .toSorted(inOrder)
    .map((dot) => ({ ...dot, time: timeOf(dot.ts, zone), label: tell(dot) }));
  const { list, entry } = useWalk(dots.length);
  const { bind, tip } = useDotTip(dots);
  return (
    <>
      <ul className="night-art" aria-label={label} {...list}>
        {dots.map((dot, nth) => {
          const { onFocus, ...rest } = bind(dot);
          const stop = entry(nth);
          return (
            <li
              key={dot.id}
              className={`night-target ${dot.isKey ? 'is-key' : ''}`}
              style={{ left: `${dot.x}%`, top: `${dot.y}%` }}
              aria-label={`${dot.time} ${dot.label}`}
              {...stop}
              {...rest}
              onFocus={(event) => {
                stop.onFocus(event);
                onFocus(event);
              }}
            />
          );
        })}
      </ul>
      {tip}
    </>
  );
}
