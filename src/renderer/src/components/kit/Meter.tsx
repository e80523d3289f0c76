import type { CSSProperties } from 'react';

interface MeterProps {
  /** Names the measured value. */
  label: string;
  /** 0 to 1. */
  fill: number;
  /** Of the part that is full. */
  color?: string;
  style?: CSSProperties;
  className?: string;
}

/** A thin bar that is as full as something is. */
export function Meter({ label, fill, color, style, className = '' }: MeterProps) {
  const percent = Math.min(1, Math.max(0, fill || 0)) * 100;
  return (
    <div
      className={`progress ${className}`}
      role="progressbar"
      aria-label={label}
      // Not a hundred before it is full.
      aria-valuenow={Math.floor(percent)}
      style={style}
    >
      <i style={{ width: `${percent}%`, background: color }} />
    </div>
  );
}
