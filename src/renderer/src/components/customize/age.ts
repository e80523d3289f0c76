import type { Translate } from '../../../../i18n/translate';
import { addDays, type Day } from '../../../../shared/days';
import { listed } from '../../../../shared/joined';

const parts = (day: Day) => day.split('-').map(Number) as [year: number, month: number, date: number];

/** How long ago the day was, as people count it; nothing for one that lies ahead. */
export function ageParts(from: Day, today: Day): { y: number; m: number; d: number } {
  if (from > today) return { y: 0, m: 0, d: 0 };
  const [year, month, date] = parts(from);
  const [thisYear, thisMonth, thisDate] = parts(today);
  let [y, m, d] = [thisYear - year, thisMonth - month, thisDate - date];
  if (d < 0) {
    m -= 1;
    // The last day of the month before has its length.
    d += parts(addDays(today, -thisDate))[2];
  }
  if (m < 0) {
    y -= 1;
    m += 12;
  }
  return { y, m, d: Math.max(0, d) };
}

export function fmtAge(t: Translate, { y, m, d }: ReturnType<typeof ageParts>): string {
  const parts = [
    y > 0 && t('customize.ageY', { n: y }),
    m > 0 && t('customize.ageM', { n: m }),
    (d > 0 || y + m === 0) && t('customize.ageD', { n: d }),
  ];
  return listed(
    parts.filter((part) => part !== false),
    t.lang,
  );
}
