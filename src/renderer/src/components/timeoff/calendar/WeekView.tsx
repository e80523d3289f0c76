/*
 * Shows the week around the cursor as seven buttons, with the rest label, finished tasks, free
 * focus and plan of the day in each. The days are counted on from the start of the week and
 * fetched through dayOn, while leads and tileClass settle how a tile looks. Arrow keys are heard
 * on the wrapper by useDayKeys, which writes the new cursor to the store. The cursor also decides
 * which tile the Tab key can reach, and a click hands the date to onPick.
 */
import { addDays, weekdayOf } from '../../../../../shared/days';
import { weekdayNames } from '../../../../../shared/months';
import { fmtMinutes } from '../../../durations';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { Dot } from './Dot';
import { restLabel } from './dayTexts';
import { useDayKeys } from './useDayKeys';
import { type CalendarViewProps, tileClass } from './views';

/** The entries that a column has room for. */
const MOST = 4;

/**
 * The 7 is added because the bare difference is negative when the weekday comes before
 * firstWeekday. For Sunday 2026-03-01 in weeks from Monday it gives (0 - 1 + 7) % 7 = 6 days back,
 * hence 2026-02-23.
 */
export const startOfWeek = (date: string, firstWeekday: number): string =>
  addDays(date, -((weekdayOf(date) - firstWeekday + 7) % 7));

export function WeekView({ cursor, today, firstWeekday, dayOn, leads, onPick }: CalendarViewProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const keys = useDayKeys(cursor);
  const start = startOfWeek(cursor, firstWeekday);
  return (
    <div className="cal-week" {...keys}>
      {weekdayNames(lang, firstWeekday).map((name, at) => {
        // The place of the name doubles as the distance from the start of the week, so names and
        // dates agree only while both begin at firstWeekday.
        const day = dayOn(addDays(start, at));
        const { date, rest, done, freeMinutes, plan } = day;
        return (
          <button
            key={name}
            type="button"
            className={tileClass(day, today, leads(day))}
            data-day={date}
            tabIndex={date === cursor ? 0 : -1}
            aria-current={date === today ? 'date' : undefined}
            aria-disabled={!leads(day) || undefined}
            onClick={() => onPick(date)}
          >
            <small>{name}</small>
            <b>{Number(date.slice(8))}</b>
            {rest && <span className="cal-rest">{restLabel(t, day)}</span>}
            {done.slice(0, MOST).map(({ title }, nth) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a day may hold a title twice.
              <span key={nth}>
                <Dot of="done" label={t('timeoff.cal.legend.done')} />
                {title}
              </span>
            ))}
            {freeMinutes > 0 && (
              <span>
                <Dot of="free" />
                {t('timeoff.cal.legend.freeFocus')} · {fmtMinutes(t, freeMinutes)}
              </span>
            )}
            {plan.slice(0, MOST).map(({ title, templateId }) => (
              <span key={title}>
                {templateId ? (
                  <>
                    <Icon name="recurring" size={11} strokeWidth={2.4} />
                    <span className="sr-only">{t('timeoff.cal.legend.plan')}: </span>
                  </>
                ) : (
                  <Dot of="plan" label={t('timeoff.cal.legend.plan')} />
                )}
                {title}
              </span>
            ))}
          </button>
        );
      })}
    </div>
  );
}
