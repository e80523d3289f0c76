import { today } from '../../../shared/days';
import { isDue } from '../../../shared/recurrence';
import { DEFAULT_PROJECT_ID } from '../../../shared/tags';
import type { Blueprint } from './newTask';
import type { Slice } from './slice';
import { tasksDue } from './spawning';

/** Recurring tasks. */
export interface Templates {
  /** Makes a template that adds a task like this one every day, from tomorrow on. */
  makeTemplate(blueprint: Blueprint): Promise<void>;
  /** Adds the tasks that today's templates have not made yet. */
  spawnDueTemplates(): Promise<void>;
}

export const templates: Slice<Templates> = (set, get) => ({
  async makeTemplate({ title, minutes, chunks, tags, projectId, priority, color }) {
    const { projects, tz } = get();
    const archived = projects.some(({ id, archived }) => archived && id === (projectId ?? DEFAULT_PROJECT_ID));
    const templates = await window.api.templates.add({
      id: crypto.randomUUID(),
      title,
      minutes,
      chunks: chunks.map(({ title, minutes, tags }) => ({ title, minutes, tags })),
      tags,
      projectId,
      priority,
      color,
      recurrence: { type: 'daily' },
      // The task that it is made from is there already.
      lastSpawned: today(tz),
      ...(archived && { archived }),
    });
    set({ templates });
  },
  async spawnDueTemplates() {
    // The day of the list is the core's, as that of the time off: a zone that the page hears of late does no harm.
    const { currentDay: day, syncOn } = get();
    if (day === null || syncOn) return;
    await get().loadLists();
    if (get().timeOff?.today !== day) await get().loadTimeOff();
    const { timeOff, currentDay, tasks, templates } = get();
    if (currentDay !== day || timeOff?.today !== day || timeOff.templatesPausedToday) return;
    const due = templates.filter((template) => isDue(template, day));
    if (due.length === 0) return;
    const made = tasksDue(due, tasks, day);
    set({
      tasks: [...tasks, ...made],
      templates: templates.map((template) => (due.includes(template) ? { ...template, lastSpawned: day } : template)),
    });
    // Saved first: a template that is marked makes no second task in place of one that was lost.
    get().schedulePersist();
    get().flushPendingPersist();
    for (const { id } of due) window.api.templates.markSpawned(id, day).catch(() => undefined);
  },
});
