import { memo, startTransition, useCallback, useDeferredValue, useEffect, useState } from 'react';
import type { CatalogKey } from '../../../../i18n/translate';
import type { Day } from '../../../../shared/days';
import { useT } from '../../useT';
import { Skeleton } from '../kit/Skeleton';
import { useLong } from '../kit/useLong';
import { useNear } from '../kit/useNear';
import { useReveal } from '../kit/useReveal';
import { DaySection } from './DaySection';
import { findActive, type HistoryFind, type PastDay, type PastPlace } from './pastDays';
import type { PastEdits } from './usePastDays';

interface HistoryDaysProps {
  /** Those that are found; nothing until they are read. */
  days: readonly PastDay[] | undefined;
  find: HistoryFind;
  edits: PastEdits;
  /** The text where there is no day, and nothing was looked for. */
  empty: CatalogKey;
  scrollTo?: PastPlace;
  tagId?: string;
}

/** Past days, each with its tasks folded away below it. */
export const HistoryDays = memo(function HistoryDays({ days, empty, scrollTo, ...props }: HistoryDaysProps) {
  const t = useT();
  const [toggled, setToggled] = useState<Toggled>({});
  const toggle = useCallback((date: Day, open = true) => setToggled((days) => ({ ...days, [date]: open })), []);
  const { list, shown } = useReveal((days && scrollTo) ?? null, {
    open: ({ date }) => toggle(date),
    // By then its day has unfolded.
    afterMs: 340,
    untilMs: 3000,
  });
  if (!days) return <Loading />;
  if (days.length > 0) {
    return (
      <div ref={list}>
        <Days days={days} toggled={toggled} onToggle={toggle} shown={shown} {...props} />
      </div>
    );
  }
  return (
    <div className="px-6 py-14 text-center text-muted">
      {findActive(props.find) ? (
        <p>{t('history.emptyFind')}</p>
      ) : (
        <>
          <p>{t(empty)}</p>
          <p>{t('history.empty2')}</p>
        </>
      )}
    </div>
  );
});

/** By day, whether the user has opened or shut it. */
type Toggled = Readonly<Record<Day, boolean>>;

interface DaysProps extends Pick<HistoryDaysProps, 'find' | 'edits' | 'tagId'> {
  days: readonly PastDay[];
  toggled: Toggled;
  onToggle: (date: Day, open: boolean) => void;
  shown: PastPlace | null;
}

/** More than the window shows. */
const AT_FIRST = 30;
/** A search opens every day: so many are drawn whenever the user has read to the end. */
const FOUND = 10;

function Days({ days: all, find, toggled, shown, ...props }: DaysProps) {
  // The page opens with what is seen at once. The rest follows without anybody waiting for it.
  const days = useDeferredValue(all, all.slice(0, AT_FIRST));
  const searching = find.q.trim() !== '';
  const [read, setRead] = useState({ find, count: FOUND });
  const count = read.find === find ? read.count : FOUND;
  return (
    <>
      {(searching ? days.slice(0, count) : days).map((day) => (
        <DaySection
          key={day.date}
          day={day}
          open={toggled[day.date] ?? searching}
          touched={day.date in toggled}
          shown={shown?.date === day.date ? shown.taskIndex : undefined}
          {...props}
        />
      ))}
      {searching && count < days.length && <More key={count} onNear={() => setRead({ find, count: count + FOUND })} />}
    </>
  );
}

function More({ onNear }: { onNear: () => void }) {
  const { near, ref } = useNear(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is reached once.
  useEffect(() => {
    if (near) startTransition(onNear);
  }, [near]);
  return <div ref={ref} className="h-px" />;
}

function Loading() {
  const t = useT();
  const long = useLong();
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
