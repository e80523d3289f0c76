import type { CSSProperties } from 'react';
import { fmt } from '../../../../lib/clock';
import { useT } from '../../useT';
import { Ring } from '../kit/Ring';
import { useKeptFocus } from '../kit/useKeptFocus';
import { MinuteStep } from '../timer/MinuteStep';
import { useFocusTimer } from '../timer/useFocusTimer';
import { TitleBar } from './TitleBar';

const STATUS = { focus: 'focus.statusFocusing', break: 'focus.statusBreaking' } as const;

/** The main window: so far a focus timer. */
export function PanelView() {
  const t = useT();
  const timer = useFocusTimer();
  const { kind, minutes, remaining, total } = timer;
  return (
    <main className="relative h-full overflow-hidden [--horizon:62%]">
      <div className="sky">
        <div
          className={`glow ${timer.running ? '' : 'opacity-0'}`}
          style={{ '--tint': `var(--color-${kind ?? 'focus'})` } as CSSProperties}
        />
      </div>
      <div className="ground" />
      <TitleBar onPopOut={() => timer.switchTo('companion')} />
      <div className="absolute inset-x-0 top-0 grid h-(--horizon) place-items-center pt-(--titlebar-h)">
        <div className="[zoom:1.4]">
          <Ring kind={kind} progress={total && 1 - remaining / total} time={kind ? fmt(remaining) : `${minutes}:00`}>
            {kind && !timer.running && t('focus.banner.paused')}
          </Ring>
        </div>
      </div>
      <div className="absolute inset-x-0 top-(--horizon) flex flex-col items-center gap-5 px-5 pt-10">
        <p className="text-center font-medium text-lg" role="status">
          {t(kind ? STATUS[kind] : 'enc.idle')}
        </p>
        <div className="flex items-center gap-2.5" {...useKeptFocus(kind)}>
          {kind ? (
            <>
              <button type="button" className="btn btn-lg" onClick={timer.stop}>
                {t('timer.stop')}
              </button>
              <button
                type="button"
                className="btn btn-lg"
                onClick={timer.running ? timer.pause : timer.resume}
                data-next
              >
                {t(timer.running ? 'timer.pause' : 'timer.resume')}
              </button>
            </>
          ) : (
            <>
              <MinuteStep by={-1} timer={timer} className="size-10 bg-fill" size={18} />
              <button type="button" className="btn btn-main btn-lg num" onClick={timer.start} data-next>
                {t('timer.start', { n: minutes })}
              </button>
              <MinuteStep by={1} timer={timer} className="size-10 bg-fill" size={18} />
            </>
          )}
        </div>
        <p className="max-w-100 text-center text-danger" role="alert">
          {timer.failure}
        </p>
      </div>
    </main>
  );
}
