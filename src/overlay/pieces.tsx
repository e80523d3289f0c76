import type { CSSProperties } from 'react';
import { clockText, useSecondsLeft } from './clock';
import type { Picture } from './picture';

/** The timer's present activity, and its place in the plan. */
export const lineOf = ({ labels }: Picture): string => [labels.kind, labels.plan].filter(Boolean).join(' · ');

export const Clock = ({ picture }: { picture: Picture }) => (
  <span className="ov-clock">{clockText(useSecondsLeft(picture))}</span>
);

export const Track = ({ share }: { share: number }) => (
  <span className="ov-track">
    {/* In steps that can be seen: it moves when it has got somewhere. */}
    <i
      className="ov-fill"
      style={{ '--done': Math.round(500 * Math.min(1, Math.max(0, share))) / 500 } as CSSProperties}
    />
  </span>
);
