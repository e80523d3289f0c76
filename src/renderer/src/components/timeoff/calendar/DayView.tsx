/*
 * Writes out one calendar day: its rest, the work done, the free focus and the plans, each part
 * present when there is something in it. Every entry is handed a way to open its page, or none,
 * and is drawn as a button or as plain text to match. The ways are worked out while rendering,
 * from the tabs that can be shown and the templates that exist, so a click has nothing left to
 * decide.
 */
import { writeDay } from '../../../../../shared/months';
import { fmtMinutes } from '../../../durations';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { ProjectPicker } from '../../kit/ProjectPicker';
import { useWays } from '../../panel/ways';
import { Dot } from './Dot';
import type { CalendarDay, DoneGroup, PlanItem } from './days';
import { restLabel } from './dayTexts';

interface DayViewProps {
  day: CalendarDay;
  /** Leads to where its rest was declared; undefined where that cannot be changed any more. */
  onRest?: () => void;
}

/** One day, as a page of a diary. Its entries lead to their pages. */
export function DayView({ day, onRest }: DayViewProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  // Both return a function to call later, or undefined where the entry leads nowhere.
  const { toDone, toPlan } = useEntryWays(day);
  const { date, done, taskMinutes, freeMinutes, rest, plan } = day;
  // Tasks and free focus together: 50 and 25 minutes are shown as 75 in the head, while the free
  // part has its own line further down.
  const focused = taskMinutes + freeMinutes;
  // The minutes are asked too, because a day can have focus time without any finished entry.
  const isEmpty = !rest && done.length === 0 && plan.length === 0 && focused === 0;
  // Nothing for a day without rest, and then onRest goes unused even if it was given. The same
  // label serves the button and the plain line.
  const label = rest && (
    <>
      <Icon name="time_off" size={16} />
      <span>{restLabel(t, day)}</span>
    </>
  );
  return (
    <section className="cal-diary">
      <header>
        <h2 className="outline-none" tabIndex={-1} data-next>
          {writeDay(date, lang, { weekday: 'long', day: 'numeric', month: 'long' })}
        </h2>
        {focused > 0 && (
          <span className="num">
            <Icon name="clock_time" size={14} className="muted" />
            {t('timeoff.cal.focused', { time: fmtMinutes(t, focused) })}
          </span>
        )}
      </header>
      {label &&
        (onRest ? (
          <button type="button" className={`cal-line is-${rest}`} onClick={onRest}>
            {label}
            <Icon name="chevron_right" size={14} />
          </button>
        ) : (
          <p className={`cal-line is-${rest}`}>{label}</p>
        ))}
      {done.length > 0 && (
        <>
          <h3>
            <Dot of="done" />
            {t('timeoff.cal.doneHead')}
          </h3>
          {done.map((group, nth) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a day may hold a title twice.
            <Entry key={nth} onOpen={toDone(group)}>
              <span>
                <b className="cut">{group.title}</b>
                <ProjectPicker readOnly projectId={group.projectId} onChange={() => {}} />
                <small>{fmtMinutes(t, group.minutes)}</small>
              </span>
              {group.steps.map((step, nth) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: as above.
                <span key={nth} className="cal-step">
                  {step.title}
                  <small>{fmtMinutes(t, step.minutes)}</small>
                </span>
              ))}
            </Entry>
          ))}
        </>
      )}
      {freeMinutes > 0 && (
        <p className="cal-line is-free">
          <Icon name="clock_time" size={16} />
          <span>{t('timeoff.cal.legend.freeFocus')}</span>
          <small>{fmtMinutes(t, freeMinutes)}</small>
        </p>
      )}
      {plan.length > 0 && (
        <>
          <h3>
            <Dot of="plan" />
            {t('timeoff.cal.planHead')}
          </h3>
          {plan.map((item) => (
            <Entry key={item.title} onOpen={toPlan(item)}>
              <span>
                {item.templateId ? <Icon name="recurring" size={14} className="cal-plan" /> : <Dot of="plan" />}
                <b className="cut">{item.title}</b>
              </span>
            </Entry>
          ))}
        </>
      )}
      {isEmpty && <p className="muted">{t('timeoff.cal.empty')}</p>}
    </section>
  );
}

/**
 * An entry without a way is no button, so that the keyboard does not stop at something that does
 * nothing.
 */
const Entry = ({ onOpen, children }: { onOpen: (() => void) | undefined; children: React.ReactNode }) =>
  onOpen ? (
    <button type="button" className="cal-entry" onClick={onOpen}>
      {children}
    </button>
  ) : (
    <div className="cal-entry">{children}</div>
  );

/** Where the entries of a day lead. Nothing leads to a screen that cannot be shown now. */
function useEntryWays({ date }: CalendarDay) {
  // The tabs that are there now decide whether a task can be opened at all.
  const { tabs, showTab, wayTo } = useWays();
  const { focusTask, setPreferences, templates } = useTovrin.getState();
  // Gives undefined, and not an idle function, when the tab is missing: that is what turns the
  // entry into plain text.
  const toTask = (tab: 'today' | 'tomorrow', id: string) =>
    tabs.includes(tab)
      ? () => {
          // A done task would stay hidden in today's list if completed ones are hidden, and there
          // would be nothing to focus.
          if (tab === 'today') setPreferences({ hideCompletedToday: false });
          // The tab is shown first, as the task to focus is in its list.
          showTab(tab);
          focusTask(id);
        }
      : undefined;
  return {
    toDone({ at }: DoneGroup) {
      // Work that still has its task opens it on today's tab. Other work is found in the history
      // by the date and its place in that day, and this way needs no tab.
      if ('taskId' in at) return toTask('today', at.taskId);
      return () => wayTo('history')({ date, taskIndex: at.taskIndex });
    },
    toPlan({ templateId, taskId }: PlanItem) {
      // A task outlives the template that made it.
      const template = templates.find(({ id }) => id === templateId);
      // The template goes first if it still exists. If not, the task is opened on tomorrow's tab,
      // and a plan with neither leads nowhere.
      if (template) return () => wayTo('templates')(template.id);
      return taskId ? toTask('tomorrow', taskId) : undefined;
    },
  };
}
