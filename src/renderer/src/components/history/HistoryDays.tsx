import { useCallback, useEffect, useState } from 'react';
import type { CatalogKey } from '../../../../i18n/translate';
import type { Day } from '../../../../shared/days';
import { useT } from '../../useT';
import { Skeleton } from '../kit/Skeleton';
import { DaySection } from './DaySection';
import { findActive, type HistoryFind, type PastDay } from './pastDays';
import type { PastEdits } from './usePastDays';
import { type PastPlace, useReveal } from './useReveal';

interface HistoryDaysProps {
  /** Those that are found; nothing until they are read. */
  days: readonly PastDay[] | undefined;
  find: HistoryFind;
  edits: PastEdits;
  /** What is said where there is no day, and nothing was looked for. */
  empty: CatalogKey;
  scrollTo?: PastPlace;
  tagId?: string;
}

/** Past days, each with its tasks folded away below it. */
export function HistoryDays({ days, find, edits, empty, scrollTo, tagId }: HistoryDaysProps) {
  const t = useT();
  const [toggled, setToggled] = useState<Readonly<Record<Day, boolean>>>({});
  const toggle = useCallback((date: Day, open = true) => setToggled((days) => ({ ...days, [date]: open })), []);
  const shown = useReveal(scrollTo, days !== undefined, toggle);
  if (!days) return <Loading />;

  if (days.length === 0) {
    return (
      <div className="px-6 py-14 text-center text-muted">
        {findActive(find) ? (
          <p>{t('history.emptyFind')}</p>
        ) : (
          <>
            <p>{t(empty)}</p>
            <p>{t('history.empty2')}</p>
          </>
        )}
      </div>
    );
  }
  const searching = find.q.trim() !== '';
  return days.map((day) => (
    <DaySection
      key={day.date}
      day={day}
      open={toggled[day.date] ?? searching}
      touched={day.date in toggled}
      onToggle={toggle}
      edits={edits}
      shown={shown?.date === day.date ? shown.taskIndex : undefined}
      tagId={tagId}
    />
  ));
}

const LONG_MS = 400;

function Loading() {
  const t = useT();
  const [long, setLong] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setLong, LONG_MS, true);
    return () => clearTimeout(timer);
  }, []);
  return (
    <div role="status" aria-busy aria-label={t('history.loading')}>
      {long &&
        Array.from({ length: 6 }, (_, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they are all the same.
          <div key={at} className="past-day">
            <Skeleton className="size-3.5" rounded={4} />
            <Skeleton className="h-3.5 w-20" rounded={5} />
            <Skeleton className="h-3 w-28" rounded={5} />
            <Skeleton className="ml-auto h-3 w-24" rounded={5} />
          </div>
        ))}
    </div>
  );
}
