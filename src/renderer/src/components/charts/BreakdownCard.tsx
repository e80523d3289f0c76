/*
 * Draws how focus time divides over projects or tags within a chosen range. Two pieces of state,
 * the grouping and the range, drive it: the range goes to both reports as a number of days, and
 * the grouping picks which result reaches the donut. Each report carries only ids and seconds, so
 * names and colours are joined in from the store, and seconds become minutes on the way.
 */
import { useState } from 'react';
import { NON_TAG_ID } from '../../../../shared/tags';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { NO_COLOR, projectLabel } from '../kit/labels';
import { Views } from './ChartCard';
import { Donut, type Share } from './Shares';
import { useAnswer } from './useAnswer';

const GROUPINGS = ['project', 'tag'] as const;
type Grouping = (typeof GROUPINGS)[number];

/** In days, with today. */
const RANGES = { week: 7, month: 30, year: 365 } as const;
type Range = keyof typeof RANGES;

/** The projects and tags that the focus went to. */
export function BreakdownCard() {
  const t = useT();
  const [by, setBy] = useState<Grouping>('project');
  const [range, setRange] = useState<Range>('month');
  // Both hooks run on every render, whichever grouping is shown, since React needs the same hooks
  // in the same order. Calling only the chosen one would break that.
  const slices = { project: useProjects(range), tag: useTags(range) }[by];
  const name = (one: Grouping) => t(one === 'project' ? 'charts.byProject' : 'charts.byTag');
  return (
    <section className="chart" aria-label={name(by)}>
      <header className="justify-between">
        <Views label={name(by)} value={by} options={GROUPINGS} onChange={setBy} name={name} />
        <Views
          label={t(`tags.${range}`)}
          value={range}
          options={Object.keys(RANGES) as Range[]}
          onChange={setRange}
          name={(one) => t(`tags.${one}`)}
        />
      </header>
      <Donut slices={slices} detailed />
    </section>
  );
}

function useReport<T>(ask: (days: number) => Promise<T[]>, range: Range): T[] {
  // These four values are not used for the figures here; they stand in the list below as reasons
  // to ask again.
  const reasons = useTovrin((state) => state.progression);
  const tasks = useTovrin((state) => state.tasks);
  const tags = useTovrin((state) => state.tags);
  const projects = useTovrin((state) => state.projects);
  // The callers pass a new function on each render, so it is left out of the list. Until there is
  // an answer the result is an empty array.
  return useAnswer(() => ask(RANGES[range]), [range, reasons, tasks, tags, projects]).value ?? [];
}

/** Time of what is no longer there belongs to nothing else. */
function useProjects(range: Range): Share[] {
  const t = useT();
  const projects = useTovrin((state) => state.projects);
  return useReport((days) => window.api.projects.report(days), range).flatMap(({ projectId, seconds }) => {
    const project = projects.find(({ id }) => id === projectId);
    return project ? { label: projectLabel(t, project), value: seconds / 60, color: project.color ?? NO_COLOR } : [];
  });
}

function useTags(range: Range): Share[] {
  const t = useT();
  const tags = useTovrin((state) => state.tags);
  return useReport((days) => window.api.tags.report(days), range)
    .flatMap(({ tagId, seconds }) => {
      const value = seconds / 60;
      // The share without a tag has no entry in the store, so it is handled before the lookup, and
      // it is left out at zero. With 5400 seconds it becomes a slice of 90 minutes.
      if (tagId === NON_TAG_ID) return value > 0 ? { label: t('charts.nonTagged'), value, color: NO_COLOR } : [];
      const tag = tags.find(({ id }) => id === tagId);
      return tag ? { label: tag.name, value, color: tag.color || NO_COLOR } : [];
    })
    .sort((a, b) => b.value - a.value);
}
