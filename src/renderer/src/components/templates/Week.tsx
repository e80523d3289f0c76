import { useMemo } from 'react';
import type { Day } from '../../../../shared/days';
import { weekdayNames } from '../../../../shared/months';
import { ordinal, type RuleWords, recurrenceLabel } from '../../../../shared/recurrence';
import type { Template } from '../../../../shared/templates';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Tip } from '../kit/Tip';
import { weekAhead } from './rules';

function useRuleWords(): RuleWords {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  return useMemo(
    () => ({
      daily: t('recl.daily'),
      everyOther: t('recl.everyOther'),
      everyN: (n) => t('recl.everyN', { n }),
      weekly: (days) => t('recl.weekly', { days }),
      weeklyNone: t('recl.weeklyNone'),
      monthly: (day) => t('recl.monthly', { day: lang === 'en' ? ordinal(day) : day }),
      weekdays: weekdayNames(lang, 0),
    }),
    [t, lang],
  );
}

/** The coming week at a glance: a dot for each weekday, always in its place, and filled where a copy lands. */
export function Week({ template, today }: { template: Template; today: Day }) {
  const label = recurrenceLabel(template.recurrence, useRuleWords());
  const days = useMemo(() => weekAhead(template, today), [template, today]);
  return (
    <Tip text={label} className="week">
      <span role="img" aria-label={label}>
        {[0, 1, 2, 3, 4, 5, 6].map((day) => (
          <i key={day} className={days.includes(day) ? 'on' : ''} />
        ))}
      </span>
    </Tip>
  );
}
