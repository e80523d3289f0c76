/*
 * Puts the content of a calendar day into words. dayLines makes one line for each kind of content
 * that the day has, and saidOfDay joins their texts behind the date for a spoken label. restLabel
 * names the reason for a day off and is also used on its own by the week.
 */
import type { Translate } from '../../../../../i18n/translate';
import { fmtUntilDate } from '../../../../../shared/months';
import { fmtMinutes } from '../../../durations';
import type { DAY_COLORS } from '../../kit/dayColors';
import { type CalendarDay, doneCount } from './days';

/**
 * An empty note falls back to the general word as well, hence || and not ??. A null rest would
 * come out as regular, so callers check it first.
 */
export const restLabel = (t: Translate, { rest, leave }: CalendarDay): string =>
  rest === 'irregular' ? leave?.note || t('timeoff.tab.irregular') : t('timeoff.tab.regular');

interface Line {
  /** The meaning of its dot. */
  of: keyof typeof DAY_COLORS;
  text: string;
}

/**
 * Empty parts are dropped, so no separator is left hanging.
 */
const joined = (...parts: string[]): string => parts.filter(Boolean).join(' · ');

/** The content of a day, in short; nothing for an empty one. */
export function dayLines(t: Translate, day: CalendarDay): Line[] {
  const { rest, done, taskMinutes, freeMinutes, plan } = day;
  const lines: (Line | false)[] = [
    rest !== null && { of: rest, text: restLabel(t, day) },
    done.length > 0 && {
      of: 'done',
      text: joined(t('timeoff.cal.doneCount', { count: doneCount(done) }), fmtMinutes(t, taskMinutes)),
    },
    freeMinutes > 0 && { of: 'free', text: joined(t('timeoff.cal.legend.freeFocus'), fmtMinutes(t, freeMinutes)) },
    plan.length > 0 && { of: 'plan', text: t('timeoff.cal.planCount', { count: plan.length }) },
  ];
  return lines.filter((line) => line !== false);
}

/** The same for users who do not see the dots. */
export const saidOfDay = (t: Translate, lang: string, day: CalendarDay): string =>
  [fmtUntilDate(day.date, lang), ...dayLines(t, day).map(({ text }) => text)].join(', ');
