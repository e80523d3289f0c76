import type { Translate } from '../../../../i18n/translate';
import type { Day } from '../../../../shared/days';
import { weekdayNames } from '../../../../shared/months';
import { ordinal, type RuleWords, recurrenceLabel } from '../../../../shared/recurrence';
import type { Template } from '../../../../shared/templates';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Tip } from '../kit/Tip';
import { weekAhead } from './rules';

/** Made once for each language: a long list asks for them in every row. */
const known = new WeakMap<Translate, RuleWords>();

export function wordsOf(t: Translate): RuleWords {
  const { lang } = useTovrin.getState();
  const words = known.get(t) ?? {
    daily: t('recl.daily'),
    everyOther: t('recl.everyOther'),
    everyN: (n) => t('recl.everyN', { n }),
    weekly: (days) => t('recl.weekly', { days }),
    weeklyNone: t('recl.weeklyNone'),
    monthly: (day) => t('recl.monthly', { day: lang === 'en' ? ordinal(day) : day }),
    times: (n) => t('recl.times', { n }),
    weekdays: weekdayNames(lang, 0),
  };
  known.set(t, words);
  return words;
}

const WEEK = [0, 1, 2, 3, 4, 5, 6];

/** The coming week at a glance: a dot for each weekday, always in its place, and filled where a copy lands. */
export function Week({ template, today }: { template: Template; today: Day }) {
  const label = recurrenceLabel(template.recurrence, wordsOf(useT()));
  const days = weekAhead(template, today);
  const dots = WEEK.map(
    (day) => `radial-gradient(closest-side, var(--${days.includes(day) ? 'on' : 'off'}) 84%, #0000)`,
  );
  return (
    <Tip text={label} className="week">
      <span role="img" aria-label={label} style={{ backgroundImage: dots.join() }} />
    </Tip>
  );
}
