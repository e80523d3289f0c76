import { type ReactNode, useRef } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { Stepper } from '../kit/Stepper';
import { Tip } from '../kit/Tip';
import { MinutesDial } from './MinutesDial';
import { TakeOver } from './TakeOver';
import { TimerRing } from './TimerRing';
import { pauseTimer, resumeTimer, startTimer, stopTimer } from './timerActions';
import { useAttachedTitle } from './useAttachedTitle';
import { type Draft, useDraft } from './useDraft';
import { useSlowTimer } from './useSlowTimer';

interface TimerProps {
  /** Alone on the screen, as minimalist mode has it, it is larger. */
  minimal?: boolean;
  /** Another way on while a period is open, in the place of what cannot be chosen then. */
  children?: ReactNode;
}

/** The ring, and what starts, pauses and stops a period. */
export function Timer({ minimal, children }: TimerProps) {
  const open = useTovrin((state) => Boolean(state.timer?.kind));
  // The tour shows the choice also to who has a task attached.
  const touring = useTovrin((state) => state.tourActive);
  const draft = useDraft();
  const attached = draft.attached && !touring;
  const zoom = minimal ? 2.5 : undefined;
  const buttons = useRef<HTMLDivElement>(null);
  const busy = useSlowTimer(buttons);
  return (
    <>
      {open ? <TimerRing zoom={zoom} /> : <MinutesDial draft={draft} zoom={zoom} />}
      <div
        ref={buttons}
        className={`mt-5 flex flex-col items-center gap-3 ${children ? 'beside-toasts' : ''}`}
        style={{ zoom: minimal ? 1.5 : undefined }}
      >
        {open ? <Steer busy={busy} /> : <Start draft={draft} busy={busy} />}
        <TakeOver draft={draft} />
        <div className="grid place-items-center *:[grid-area:1/1]">
          <KindSwitch draft={draft} usable={!open && !attached} />
          {!open && attached && <Attached />}
          {children}
        </div>
      </div>
    </>
  );
}

function Start({ draft, busy }: { draft: Draft; busy: boolean }) {
  const t = useT();
  const locked = useTovrin((state) => state.lockedByOther);
  const { kind, minutes, min, max, change } = draft;
  const reason = locked ? t('timer.lockedByOther') : undefined;
  return (
    <Stepper look="large" value={minutes} min={min} max={max} onChange={change}>
      <Button
        look="main"
        size="lg"
        tip={reason}
        aria-description={reason}
        busy={busy}
        // Still takes a press: that asks the other device again, and says what it answers.
        aria-disabled={locked || busy || undefined}
        onClick={() => startTimer(kind, minutes)}
        data-next
      >
        {t(kind === 'break' ? 'timer.startBreak' : 'timer.start', { n: minutes })}
      </Button>
    </Stepper>
  );
}

/** Ends the open period, or halts it. */
export function Steer({ busy }: { busy?: boolean }) {
  const t = useT();
  const running = useTovrin((state) => state.timer?.isRunning);
  return (
    <div className="flex gap-2.5">
      <Button size="lg" busy={busy} onClick={stopTimer}>
        {t('timer.stop')}
      </Button>
      <Button size="lg" onClick={running ? pauseTimer : resumeTimer} data-next>
        {t(running ? 'timer.pause' : 'timer.resume')}
      </Button>
    </div>
  );
}

/** Keeps its place while there is nothing to choose, so that the buttons above stay where they are. */
function KindSwitch({ draft, usable }: { draft: Draft; usable: boolean }) {
  const t = useT();
  return (
    <div className={`focus-kind island flex gap-1 ${usable ? '' : 'invisible'}`}>
      {(['focus', 'break'] as const).map((kind) => (
        <Button
          key={kind}
          look="bare"
          className="font-medium text-base"
          aria-pressed={draft.kind === kind}
          onClick={() => draft.choose(kind)}
        >
          <Icon name={kind === 'focus' ? 'energy' : 'coffee'} size={16} />
          {t(`timer.${kind}`)}
        </Button>
      ))}
    </div>
  );
}

/** The item of the next focus, with the way to leave it. */
function Attached() {
  const t = useT();
  const title = useAttachedTitle();
  const detach = useTovrin((state) => state.setActive);
  return (
    <div className="focus-kind is-attached island flex items-center gap-1">
      <Tip text={title} className="line-clamp-2 max-w-110 text-center text-muted">
        {t('focus.attachedTo')} {title}
      </Tip>
      <IconButton label={t('focus.detachTooltip')} className="small" onClick={() => detach(null)}>
        <Icon name="unlink" size={14} />
      </IconButton>
    </div>
  );
}
