import type { PlanLibrary } from '../../../../shared/plan/format';
import { awake, type Template } from '../../../../shared/templates';
import { useTovrin } from '../../store/index';
import type { PlanWritten } from '../../store/lists';
import { keepArchived } from '../../store/templates';
import { scopeCurrent, scopeTicket } from '../../sync/scope';

const LISTS = ['projects', 'tags', 'templates'] as const;

/** Why a plan is neither saved nor imported now; the key of the sentence that says it. */
export class PlanRefusal extends Error {
  constructor(readonly key: 'plan.library.unread' | 'plan.import.otherUser') {
    super(key);
  }
}

export type OpenLibrary = ReturnType<typeof openLibrary>;

/**
 * One user's projects, tags and recurring tasks, as plans speak of them: a task that only a leave has archived is in
 * use there, so that no plan retires it. It stays archived for the leave, whatever is written. Every call fails with a
 * `PlanRefusal` once somebody else is there.
 */
export function openLibrary() {
  const state = useTovrin.getState;
  const ticket = scopeTicket();
  let paused: ReadonlySet<string> = new Set();
  /** The recurring tasks as the store has them, by what `read` has made of them. */
  const asleep = new WeakMap<Template, Template>();
  const isPaused = ({ id, archived }: Template) => archived === true && paused.has(id);

  function check(): void {
    if (!scopeCurrent(ticket)) throw new PlanRefusal('plan.import.otherUser');
    if (!LISTS.every((list) => state().hasRead(list))) throw new PlanRefusal('plan.library.unread');
  }

  return {
    /** Goes before `read`, whenever time has passed. */
    async load(): Promise<void> {
      if (!LISTS.every((list) => state().hasRead(list))) await state().loadLists();
      const ids = await window.api.templates.paused().catch(() => null);
      check();
      if (!ids) throw new PlanRefusal('plan.library.unread');
      paused = new Set(ids);
    },
    read(): PlanLibrary {
      check();
      const { projects, tags, templates } = state();
      const inUse = (template: Template): Template => {
        const used = awake(template, paused);
        if (used !== template) asleep.set(used, template);
        return used;
      };
      return { projects, tags, templates: templates.map(inUse) };
    },
    async write({ projects, tags, templates }: PlanLibrary): Promise<PlanWritten> {
      check();
      const resting = new Set(state().templates.flatMap((template) => (isPaused(template) ? template.id : [])));
      // With sync on, only the core has put them away.
      const retired = templates.flatMap(({ id, archived }) => (archived && paused.has(id) ? id : []));
      const written = await state().applyPlanWrite({
        projects,
        tags,
        templates: templates.map((template) =>
          resting.has(template.id) ? (asleep.get(template) ?? { ...template, archived: true }) : template,
        ),
      });
      await keepArchived(retired);
      return written;
    },
  };
}
