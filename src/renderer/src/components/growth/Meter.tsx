import type { Tint } from './tints';

interface MeterProps {
  /** What it measures. */
  label: string;
  /** 0 to 1. */
  fill: number;
  tint?: Tint;
  color?: string;
  className?: string;
}

/** A bar that is as full as something is. */
export function Meter({ label, fill, tint, color, className = '' }: MeterProps) {
  const percent = Math.min(1, Math.max(0, fill || 0)) * 100;
  return (
    <div
      className={`progress growth-meter ${className}`}
      role="progressbar"
      aria-label={label}
      // Not a hundred before it is full.
      aria-valuenow={Math.floor(percent)}
      style={tint}
    >
      <i style={{ width: `${percent}%`, background: color }} />
    </div>
  );
}
