/*
 * Shows the reports inside the log drawer: minutes of a break, an activity or social time, and a
 * day off. `MINUTES` holds what differs between the three kinds, so one component serves them; the
 * day off has its own. Both send through `useSending`, which runs a store action, hands on its
 * answer and shows an error toast when it fails. A counted report leaves through `onLogged` with
 * the line to show.
 */
import { useState } from 'react';
import { minutesUnit } from '../../durations';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { HoldButton } from '../kit/HoldButton';
import { Icon } from '../kit/Icon';
import { useToast } from '../kit/toasts';
import { useBusy } from '../kit/useBusy';
import { useKeptFocus } from '../kit/useKeptFocus';
import { Thing } from './things';
import { usePersistentNumber } from './usePersistentNumber';

interface ReportProps {
  /** The core has counted it: shows the line about it. */
  onLogged: (line: string) => void;
}

/** A typed text stays when it could not be counted. */
function useSending<Answer>(send: () => Promise<Answer>, onDone: (answer: Answer) => void) {
  // A failure touches nothing but the toast, so the chosen number is still there for another
  // press.
  const t = useT();
  const toast = useToast();
  const { busy, run } = useBusy();
  return { busy, onClick: () => run(send, onDone, () => toast(t('error.generic'), 'error')) };
}

/** How long something took that the timer did not see. */
const MINUTES = {
  break: {
    thing: 'mug',
    label: 'selfbreak.rested',
    usual: 5,
    most: 120,
    log: 'logBreak',
    done: 'toast.breakLogged',
  },
  activity: {
    thing: 'shoe',
    label: 'activity.moved',
    usual: 15,
    most: 300,
    log: 'logActivity',
    done: 'toast.activityLogged',
  },
  social: {
    thing: 'telephone',
    label: 'social.connected',
    usual: 15,
    most: 600,
    log: 'logSocial',
    done: 'toast.socialLogged',
  },
} as const;

export function MinutesReport({ of, onLogged }: ReportProps & { of: keyof typeof MINUTES }) {
  const t = useT();
  const { thing, label, usual, most, log, done } = MINUTES[of];
  // The number is read from storage at mount alone. Each kind therefore needs its own mounted
  // instance: were `of` to change in place, the old number would be written under the new key.
  const [n, setMinutes] = usePersistentNumber(`tovrin.log.${of}.mins`, usual);
  // Both callbacks close over the `n` of the render that was pressed, so the line names the number
  // sent even if it is stepped meanwhile.
  const sending = useSending(
    () => useTovrin.getState()[log](n),
    () => onLogged(t(done, { n })),
  );
  // Less stops at 1. More stops at `most`, yet does not pull down a larger remembered number: with
  // 300 as the most, 299 becomes 300, 300 stays and 400 stays. The buttons are dimmed at the ends,
  // not disabled; the clamps hold the range.
  return (
    <div className="report">
      <Thing name={thing} size={84} />
      <span>{t(label)}</span>
      <div className="stepper">
        <HoldButton
          title={t('common.less')}
          className={`icon-btn round soft ${n <= 1 ? 'opacity-40' : ''}`}
          onStep={() => setMinutes((now) => Math.max(1, now - 1))}
        >
          <Icon name="minus" size={16} />
        </HoldButton>
        <output className="num">
          {n}
          <small>{minutesUnit(t)}</small>
        </output>
        <HoldButton
          title={t('common.more')}
          className={`icon-btn round soft ${n >= most ? 'opacity-40' : ''}`}
          // One that was remembered may be more than can be chosen.
          onStep={() => setMinutes((now) => Math.max(now, Math.min(most, now + 1)))}
        >
          <Icon name="add" size={16} />
        </HoldButton>
      </div>
      <Button look="main" {...sending}>
        {t('selfbreak.log')}
      </Button>
    </div>
  );
}

export function TimeOffReport({ onLogged }: ReportProps) {
  const t = useT();
  /** The streak alone has the day off: something was done already. */
  const [isActive, setActive] = useState(false);
  // The answer decides: today in `timeOffDays` means the day was marked, otherwise the message
  // replaces the button.
  const sending = useSending(useTovrin.getState().markTodayOff, ({ today, timeOffDays }) =>
    timeOffDays.includes(today) ? onLogged(t('timeoff.selfreport.logged')) : setActive(true),
  );
  // The pressed button vanishes when `isActive` turns true. The focus goes on to the message,
  // which `data-next` marks and `tabIndex` -1 makes focusable.
  const kept = useKeptFocus(isActive);
  return (
    <div className="report" {...kept}>
      <Thing name="parasol" size={84} />
      {isActive ? (
        <span role="status" className="outline-none" tabIndex={-1} data-next>
          {t('timeoff.selfreport.active')}
        </span>
      ) : (
        <Button look="main" {...sending}>
          <Icon name="time_off" size={16} />
          {t('timeoff.selfreport.button')}
        </Button>
      )}
    </div>
  );
}
