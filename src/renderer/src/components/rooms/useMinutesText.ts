import { fmt } from '../../../../lib/clock';
import { useT } from '../../useT';

/** A length of time; the seconds are only there when there are some. */
export function useMinutesText(seconds: number): string {
  const t = useT();
  return seconds % 60 ? fmt(seconds) : t('unit.mShort', { n: seconds / 60 });
}
