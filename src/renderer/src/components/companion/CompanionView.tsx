import { fmt } from '../../../../lib/clock';
import { clamp } from '../../../../shared/read';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import type { IconName } from '../kit/icons';
import { useKeptFocus } from '../kit/useKeptFocus';
import { MinuteStep } from '../timer/MinuteStep';
import { useFocusTimer } from '../timer/useFocusTimer';
import { PopoutTimerRing } from './PopoutTimerRing';
import { useWindowDrag } from './useWindowDrag';
import { useWindowSize } from './useWindowSize';

/** Height of the strip above the stage. */
const STRIP = 40;

/** What lies on the bare desktop brings its own ground. */
const FLOAT = 'rounded-full bg-surface shadow-[0_0_0_1px_var(--color-line),0_2px_7px_rgb(11_16_32/0.18)]';

/** The small window that lies on the desktop: so far the timer alone. */
export function CompanionView() {
  const t = useT();
  const timer = useFocusTimer();
  const drag = useWindowDrag();
  const stage = useWindowSize().height - STRIP;
  // In a small window the bar is drawn smaller, so that it leaves room for what stands below it.
  const scale = 0.82 + 0.18 * clamp((stage - 210) / 130, 0, 1);
  return (
    <main className="h-full overflow-hidden">
      <div className="grid h-10 place-items-center px-2">
        {timer.failure && (
          <p
            className={`${FLOAT} max-w-full truncate px-3 py-1 text-danger text-xs`}
            role="alert"
            title={timer.failure}
          >
            {timer.failure}
          </p>
        )}
      </div>
      <div className="relative" style={{ height: stage }}>
        <div className="-translate-x-1/2 absolute left-1/2 aspect-4/5 h-full cursor-grab" {...drag} />
        <div className="pointer-events-none absolute inset-x-0 top-9 bottom-0">
          <PopoutTimerRing timer={useTovrin((state) => state.timer)} idleDraft={timer.minutes} />
        </div>
        <div
          className={`${FLOAT} -translate-x-1/2 absolute top-0.5 left-1/2 flex origin-top items-center gap-px p-[3px]`}
          style={{ scale }}
          {...useKeptFocus(timer.kind)}
        >
          {timer.kind ? (
            <>
              <span className="num pr-2.5 pl-3 font-semibold text-base" aria-hidden="true">
                {fmt(timer.remaining)}
              </span>
              <BarButton
                icon={timer.running ? 'pause' : 'focus_now'}
                label={t(timer.running ? 'timer.pause' : 'timer.resume')}
                onPress={timer.running ? timer.pause : timer.resume}
                data-next
              />
              <BarButton icon="stop" label={t('timer.stop')} onPress={timer.stop} />
            </>
          ) : (
            <>
              <MinuteStep by={-1} timer={timer} className="size-7.5" />
              <button
                type="button"
                className="btn btn-main num min-h-7.5 rounded-[15px] px-3 py-0"
                aria-label={t('companion.startN', { n: timer.minutes })}
                title={t('companion.startN', { n: timer.minutes })}
                onClick={timer.start}
                data-next
              >
                {timer.minutes}
                {t('unit.mShort')}
                <Icon name="focus_now" size={12} strokeWidth={2.6} />
              </button>
              <MinuteStep by={1} timer={timer} className="size-7.5" />
            </>
          )}
          <hr className="mx-1 h-4 w-px border-0 bg-line" />
          <BarButton icon="pop_back" label={t('companion.back')} onPress={() => timer.switchTo('panel')} />
        </div>
      </div>
    </main>
  );
}

interface BarButtonProps {
  icon: IconName;
  label: string;
  onPress: () => void;
  'data-next'?: boolean;
}

const BarButton = ({ icon, label, onPress, ...rest }: BarButtonProps) => (
  <button
    type="button"
    className="icon-btn round size-7.5"
    aria-label={label}
    title={label}
    onClick={onPress}
    {...rest}
  >
    <Icon name={icon} size={16} strokeWidth={icon === 'pause' ? 2.4 : 1.8} />
  </button>
);
