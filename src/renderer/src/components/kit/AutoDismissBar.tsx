import { clamp } from '../../../../shared/read';

const TONES = {
  light: 'rgb(30 41 59 / 0.3)',
  dark: 'rgb(255 255 255 / 0.8)',
  accent: 'rgb(153 246 228 / 0.8)',
};

interface AutoDismissBarProps {
  /** The share of the time that is left. */
  progress: number;
  /** The ground it lies on. */
  tone?: keyof typeof TONES;
  color?: string;
}

/** The time that is left, along the lower edge of the box that it stands in. */
export function AutoDismissBar({ progress, tone = 'light', color }: AutoDismissBarProps) {
  return (
    <span className="countdown">
      <i
        style={{
          width: `${clamp(progress, 0, 1) * 100}%`,
          background: color ? `color-mix(in srgb, ${color} 85%, transparent)` : TONES[tone],
        }}
      />
    </span>
  );
}
