import { useEffect, useState } from 'react';
import { addDays } from '../../../../shared/days';
import type { SkyDot } from '../../../../shared/sky/sky';
import { todayStr } from '../../store/today';
import { Blob } from '../pet/Blob';

/** As many stars as stay apart. */
const MOST = 14;
const WIDTH = 620;

/** Yesterday's moments from left to right, as they were lit. */
function place(dots: readonly SkyDot[]) {
  const lit = dots.toSorted((one, other) => one.ts - other.ts);
  const shown = lit.slice(0, MOST);
  return shown.map(({ ts, color }, nth) => ({
    color,
    x: (WIDTH * (nth + 1)) / (shown.length + 1),
    // Neighbours stand at different heights, above the pet.
    y: 30 + ((nth * 23 + Math.floor(ts / 1000)) % 36),
    r: 1.8 + (ts % 3) * 0.3,
  }));
}

/** The evening after yesterday: the pet sleeps below what the day has lit. */
export function Dusk() {
  const [dots, setDots] = useState<readonly SkyDot[]>([]);
  useEffect(() => {
    window.api.constellation.getDay(addDays(todayStr(), -1)).then(
      (day) => setDots(day?.dots ?? []),
      () => undefined,
    );
  }, []);
  const stars = place(dots);
  return (
    <div className="dusk">
      <svg viewBox={`0 0 ${WIDTH} 150`} preserveAspectRatio="xMidYMid slice" aria-hidden="true">
        <polyline points={stars.map(({ x, y }) => `${x},${y}`).join(' ')} fill="none" stroke="#cfd2ff" opacity="0.38" />
        {stars.map(({ x, y, r, color }) => (
          <g key={x} fill={color}>
            <circle cx={x} cy={y} r={r * 4} opacity="0.14" />
            <circle cx={x} cy={y} r={r * 2} opacity="0.3" />
            <circle cx={x} cy={y} r={r} fill="#fff" />
          </g>
        ))}
      </svg>
      <Blob mood="resting" size={74} still />
    </div>
  );
}
