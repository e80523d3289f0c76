import type { TimerKind } from '../../../../shared/timer';
import { drawStars } from './stars';

const { stars, lines } = drawStars();

/** The sky behind the pet, which lights up while a period is open, and the ground below it. */
export function Sky({ light }: { light: TimerKind | null }) {
  return (
    <div className="sky" data-light={light ?? 'none'} aria-hidden="true">
      <div className="stars">
        <div className="star-glow" />
        <svg viewBox="0 0 1000 1000" preserveAspectRatio="none" fill="none" aria-hidden="true">
          {lines.map((d, shade) => (
            <path key={d} className="star-lines" d={d} opacity={(shade + 0.5) / lines.length} />
          ))}
          <path className="star-dots" d={stars} />
        </svg>
        <svg className="star-rings" fill="none" aria-hidden="true">
          <circle r="130" />
          <circle r="277" opacity="0.55" />
        </svg>
      </div>
      <div className="ground" />
    </div>
  );
}
