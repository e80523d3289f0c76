import { fmt } from '../../../../lib/clock';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { isAtRest } from '../focus/isAtRest';
import { attempt, pauseTimer, resumeTimer, startTimer, stopTimer } from '../focus/timerActions';
import type { Draft } from '../focus/useDraft';
import { useSlowTimer } from '../focus/useSlowTimer';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { Stepper } from '../kit/Stepper';
import { useKeptFocus } from '../kit/useKeptFocus';
import { MusicButton, type MusicButtonProps } from '../music/MusicButton';

interface ControlBarProps {
  draft: Draft;
  /** The user is at the bar: then it shows all that it has. */
  near: boolean;
  /** The music that plays, or could: its button opens the strip above. */
  music: MusicButtonProps;
}

/** Steers the timer and the window. */
export function ControlBar({ draft, near, music }: ControlBarProps) {
  const t = useT();
  const open = useTovrin((state) => Boolean(state.timer?.kind));
  const resting = useTovrin(isAtRest);
  const rejoin = useTovrin((state) => state.sessionRejoin);
  const onlyTime = useTovrin((state) => state.popoutPin === 'time') && !near;
  const group = useKeptFocus(`${onlyTime} ${resting} ${open} ${rejoin === null}`);
  const busy = useSlowTimer(group.ref);
  return (
    <div className="float companion-controls" {...group}>
      {onlyTime ? (
        // A button, so that the keyboard finds its way to the others.
        <button type="button" className="only-time">
          <Time draft={draft} />
        </button>
      ) : (
        <>
          {resting && (
            <Button size="sm" onClick={useTovrin.getState().workTodayOverride} data-next>
              {t('timeoff.focus.work')}
            </Button>
          )}
          {!resting &&
            (open ? (
              <Steer draft={draft} busy={busy} />
            ) : rejoin ? (
              <Rejoin group={rejoin.groupName} />
            ) : (
              <Start draft={draft} busy={busy} />
            ))}
          <hr />
          <MusicButton {...music} />
          <WindowButtons resting={resting} />
        </>
      )}
    </div>
  );
}

function Time({ draft }: { draft: Draft }) {
  const t = useT();
  const time = useTovrin(({ timer }) => (timer?.kind ? fmt(Math.max(0, timer.remaining)) : undefined));
  return (
    <span className="num" role="timer">
      {time ?? t('unit.mShort', { n: draft.minutes })}
    </span>
  );
}

/** After a break from a group's room. A focus that is started here would be one alone. */
function Rejoin({ group }: { group: string }) {
  const t = useT();
  const { rejoinSession, endSessionRejoin } = useTovrin.getState();
  const label = t('focus.rejoin.rejoin', { group });
  return (
    <>
      <Button look="main" tip={label} onClick={() => attempt('timer.startFocus', rejoinSession)} data-next>
        <span className="max-w-40 truncate">{label}</span>
      </Button>
      <IconButton label={t('focus.rejoin.leave')} icon="close" className="round" onClick={endSessionRejoin} />
    </>
  );
}

interface TimerProps {
  draft: Draft;
  /** The core takes long to start or stop it. */
  busy: boolean;
}

function Start({ draft, busy }: TimerProps) {
  const t = useT();
  const { kind, minutes, min, max, change, choose, attached } = draft;
  const isBreak = kind === 'break';
  const label = isBreak ? t('timer.startBreak', { n: minutes }) : t('companion.startN', { n: minutes });
  return (
    <>
      <Stepper value={minutes} min={min} max={max} onChange={change}>
        <Button
          look="main"
          className="num"
          tip={label}
          aria-label={label}
          busy={busy}
          onClick={() => startTimer(kind, minutes)}
          data-next
        >
          {t('unit.mShort', { n: minutes })}
          <Icon name="focus_now" size={12} strokeWidth={2.6} />
        </Button>
      </Stepper>
      {!attached && (
        <IconButton
          label={t(isBreak ? 'timer.break' : 'timer.focus')}
          icon={isBreak ? 'coffee' : 'energy'}
          className="round"
          pressed={isBreak}
          onClick={() => choose(isBreak ? 'focus' : 'break')}
        />
      )}
    </>
  );
}

function Steer({ draft, busy }: TimerProps) {
  const t = useT();
  const running = useTovrin((state) => state.timer?.isRunning);
  return (
    <>
      <Time draft={draft} />
      <IconButton
        label={t(running ? 'timer.pause' : 'timer.resume')}
        className="round"
        onClick={running ? pauseTimer : resumeTimer}
        data-next
      >
        <Icon name={running ? 'pause' : 'focus_now'} size={16} strokeWidth={2.4} />
      </IconButton>
      <IconButton label={t('timer.stop')} icon="stop" className="round" busy={busy} onClick={stopTimer} />
    </>
  );
}

function WindowButtons({ resting }: { resting: boolean }) {
  const t = useT();
  const pin = useTovrin((state) => state.popoutPin);
  const minimalist = useTovrin((state) => state.minimalist);
  const { cyclePopoutPin, setMinimalist } = useTovrin.getState();
  return (
    <>
      <IconButton
        label={t(`companion.pin.${pin}`)}
        icon={pin === 'time' ? 'clock_time' : 'pin'}
        className="round"
        pressed={pin !== 'off'}
        onClick={cyclePopoutPin}
      />
      {!resting && (
        <IconButton
          label={t('panel.minimalist')}
          icon="fullscreen_exit"
          className="round"
          pressed={minimalist}
          onClick={() => setMinimalist(!minimalist)}
        />
      )}
      <IconButton
        label={t('companion.back')}
        icon="pop_back"
        className="round"
        onClick={() => void window.api.window.setMode('panel').catch(() => undefined)}
      />
    </>
  );
}
