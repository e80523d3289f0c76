import { useDeferredValue, useMemo, useState } from 'react';
import { createPortal } from 'react-dom';
import { DEFAULT_PROJECT_ID } from '../../../../shared/tags';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { InfoButton } from '../kit/InfoButton';
import { FullPage } from '../kit/ModalShell';
import { useModalGuard } from '../kit/useModalGuard';
import { FilterBar } from '../today/filter/FilterBar';
import { hasTagId, isNarrowing, passesFilter, SHOW_ALL } from '../today/filter/passesFilter';
import { HistoryCoach } from './HistoryCoach';
import { HistoryDays } from './HistoryDays';
import { HistoryFindControls } from './HistoryFindControls';
import { applyHistoryFind, keepTasks, NO_FIND, type PastPlace, type PastTask } from './pastDays';
import { usePastDays } from './usePastDays';

interface HistoryViewProps {
  onClose: () => void;
  /** A task that the user is led to. */
  scrollTo?: PastPlace;
}

/** The page of past days. */
export function HistoryView({ onClose, scrollTo }: HistoryViewProps) {
  useModalGuard();
  const t = useT();
  const projects = useTovrin((state) => state.projects);
  const tags = useTovrin((state) => state.tags);
  const [filter, setFilter] = useState(SHOW_ALL);
  const passes = useMemo(() => passesFilter(filter, projects, tags), [filter, projects, tags]);
  const { controls, ...days } = useSearchedDays(passes);
  return (
    <FullPage onBack={onClose}>
      <header className="page-head" data-histtour="title">
        <h1 className="flex-none">{t('history.title')}</h1>
        <InfoButton
          label={t('history.info.title')}
          title={t('history.info.title')}
          paragraphs={([1, 2, 3, 4, 5] as const).map((nth) => t(`history.info.p${nth}`))}
        />
        <div className="ml-auto">{controls}</div>
      </header>
      <div data-histtour="filters">
        <FilterBar value={filter} onChange={setFilter} />
      </div>
      <HistoryDays
        {...days}
        empty={isNarrowing(filter, projects, tags) ? 'history.emptyFiltered' : 'history.empty1'}
        scrollTo={scrollTo}
      />
      <HistoryCoach />
    </FullPage>
  );
}

type Entity = { projectId: string; tagId?: undefined } | { tagId: string; projectId?: undefined };

/** The past days of one project or one tag, in a page of its own; that page has a place for the find in its header. */
export function EntityHistory({ projectId, tagId, findSlot }: Entity & { findSlot: Element | null }) {
  const passes = useMemo(
    () => (task: PastTask) =>
      tagId === undefined ? (task.projectId ?? DEFAULT_PROJECT_ID) === projectId : hasTagId(task, tagId),
    [projectId, tagId],
  );
  const { controls, ...days } = useSearchedDays(passes);
  return (
    <>
      {findSlot && createPortal(controls, findSlot)}
      <HistoryDays
        {...days}
        empty={tagId === undefined ? 'history.emptyFilteredProject' : 'history.emptyFilteredTag'}
        tagId={tagId}
      />
    </>
  );
}

/** The days of the tasks that pass, and what finds some among them. */
function useSearchedDays(passes: (task: PastTask) => boolean) {
  const { days, edits } = usePastDays();
  const [typed, setTyped] = useState(NO_FIND);
  // Typing does not wait for the list.
  const find = useDeferredValue(typed);
  const scoped = useMemo(() => days && keepTasks(days, passes), [days, passes]);
  const found = useMemo(() => scoped && applyHistoryFind(scoped, find), [scoped, find]);
  const dates = useMemo(() => scoped?.map(({ date }) => date) ?? [], [scoped]);
  const controls = <HistoryFindControls find={typed} onFind={setTyped} dates={dates} shown={found?.length ?? 0} />;
  return { days: found, find, edits, controls };
}
