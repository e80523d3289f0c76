import type { KeyboardEvent } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Ring } from '../kit/Ring';
import type { Draft } from './useDraft';

/** How far a key moves the minutes. */
const STEPS: Record<string, number> = {
  ArrowUp: 1,
  ArrowRight: 1,
  ArrowDown: -1,
  ArrowLeft: -1,
  PageUp: 5,
  PageDown: -5,
  Home: Number.NEGATIVE_INFINITY,
  End: Number.POSITIVE_INFINITY,
};

/** The ring while the timer is idle: it takes the minutes that the next period lasts. */
export function MinutesDial({ draft, zoom }: { draft: Draft; zoom?: number }) {
  const t = useT();
  const sessions = useTovrin((state) => state.progression?.todaySessions ?? 0);
  const { kind, minutes, min, max, change } = draft;
  const turn = (event: KeyboardEvent) => {
    const by = STEPS[event.key];
    if (!by) return;
    event.preventDefault();
    change(minutes + by);
  };
  return (
    <div
      className="rounded-full"
      role="slider"
      tabIndex={0}
      aria-label={t(kind === 'focus' ? 'timer.focus' : 'timer.break')}
      aria-valuemin={min}
      aria-valuemax={max}
      aria-valuenow={minutes}
      aria-valuetext={t('unit.min', { n: minutes })}
      onKeyDown={turn}
    >
      <Ring minutes={minutes} zoom={zoom}>
        {t('timer.sessionsToday', { n: sessions })}
      </Ring>
    </div>
  );
}
