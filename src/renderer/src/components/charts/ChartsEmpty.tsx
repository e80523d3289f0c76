import type { CSSProperties } from 'react';
import { PageSky } from '../panel/PageSky';
import { Blob } from '../pet/Blob';
import { BEATS, pace } from '../scenes/pace';

/** In percent; then the seconds of a breath, and how far into the first one a bar begins. */
const BARS = [
  [46, 2.6, 0.2],
  [72, 3.1, 1.1],
  [100, 2.9, 0.6],
  [62, 3.4, 1.7],
  [84, 2.7, 0.9],
] as const;

/** The pet waits beside charts that are still to come. */
export const ChartsEmpty = ({ label }: { label: string }) => (
  <div className="charts-empty">
    <PageSky />
    <div className="charts-to-come">
      <span className="charts-pet">
        <Blob mood="idle" size={150} />
      </span>
      <span className="breathing" role="img" aria-label={label}>
        {BARS.map(([height, breath, begun]) => {
          const { duration, timing } = pace(breath, BEATS, 2);
          const style = { '--breath': `${duration}s`, '--begun': `${-begun}s`, animationTimingFunction: timing };
          return <i key={height} style={{ height: `${height}%`, ...style } as CSSProperties} />;
        })}
      </span>
    </div>
    {/* The drawing says it. */}
    <p aria-hidden="true">{label}</p>
  </div>
);
