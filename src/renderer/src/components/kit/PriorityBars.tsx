/*
 * Draws a priority as a small picture that is hidden from screen readers, so the component around
 * it has to say the level in words.
 */
import { ownInkOn, WASH_AIM } from '../../../../lib/color/ink';
import type { Priority } from '../../../../shared/tasks';
import { usePalette } from '../../usePalette';
import { useRowGround } from './rowGround';

const FILLED = { low: 1, medium: 2, high: 3 };
/**
 * Each y plus its height makes 14, so the bars stand on one line and grow upwards.
 */
const BARS = [
  { x: 2, y: 9, height: 5 },
  { x: 8, y: 6, height: 8 },
  { x: 14, y: 3, height: 11 },
];

interface PriorityBarsProps {
  priority: Priority | undefined;
  size?: number;
}

/** Three rising bars, as many of them filled as the priority is high. */
export function PriorityBars({ priority, size = 14 }: PriorityBarsProps) {
  const palette = usePalette();
  const grounds = useRowGround();
  // Without a priority or grounds no ink is set inline, and a filled bar has only its class.
  const fill = priority && grounds ? ownInkOn(palette.bars[priority], grounds, palette, WASH_AIM.glyph) : undefined;
  return (
    <svg className={`bars bars-${priority}`} width={size} height={size} viewBox="0 0 20 16" aria-hidden>
      {BARS.map((bar, at) => {
        const on = priority && at < FILLED[priority];
        return (
          <rect key={bar.x} {...bar} width={4} rx={1} className={on ? 'on' : ''} style={on ? { fill } : undefined} />
        );
      })}
    </svg>
  );
}
