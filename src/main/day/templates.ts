import type { templates as area } from '../../bridge/templates';
import { isDay } from '../../shared/days';
import { finite, list, record, texts } from '../../shared/read';
import { readTemplate } from '../../shared/readTemplates';
import type { Template } from '../../shared/templates';
import type { HandlersOf } from '../bridge/serve';
import type { LeavePause } from '../progression/timeOff/handlers';
import type { OpenDocument } from '../storage/document';

/**
 * The templates of recurring tasks. Pages make them; the core keeps the list, and archives it while the user is away.
 */
export interface Templates extends LeavePause {
  handlers: HandlersOf<typeof area>;
}

/** The templates that a leave has archived. */
interface Pause {
  templateIds: string[];
  at: number;
}

function readPause(stored: unknown): Pause | null {
  const { templateIds, at } = record(stored);
  if (!Array.isArray(templateIds)) return null;
  return { templateIds: texts(templateIds), at: finite(at, 0) };
}

export function createTemplates({ openDocument }: { openDocument: OpenDocument }): Templates {
  const clean = (value: unknown): readonly Template[] => list(value, readTemplate);
  const file = openDocument({ file: 'tovrin-templates.json', scoped: true, empty: () => clean([]), clean });
  const pause = openDocument<Pause | null>({
    file: 'tovrin-timeoff-pause.json',
    scoped: true,
    empty: () => null,
    clean: readPause,
  });
  /**
   * Templates that have come back, until a page saves them so: the page's list for other devices still has them
   * archived.
   */
  let back: readonly string[] = [];

  type Edit = (templates: readonly Template[]) => readonly Template[];
  function change(edit: Edit): readonly Template[] {
    file.write(edit(file.readNow()));
    return file.read();
  }
  /** For a page that says what came of it. */
  function save(edit: Edit): readonly Template[] {
    if (!file.write(edit(file.readNow()))) throw new Error('The recurring tasks could not be saved');
    return file.read();
  }
  const update = (id: unknown, patch: object) =>
    change((templates) => clean(templates.map((each) => (each.id === id ? { ...each, ...patch, id } : each))));

  const withArchived = (ids: readonly string[], archived: boolean) =>
    file.read().map((template) => (ids.includes(template.id) ? { ...template, archived } : template));

  return {
    pauseForLeave() {
      const held = pause.read();
      if (held) return held.templateIds;
      const active = file.read().filter(({ archived }) => !archived);
      const templateIds = active.map(({ id }) => id);
      // Templates that are not noted would never come back.
      if (!pause.write({ templateIds, at: Date.now() })) {
        pause.drop();
        return [];
      }
      file.write(withArchived(templateIds, true));
      return templateIds;
    },
    restoreFromLeave() {
      const held = pause.read();
      if (!held) return [];
      const archived = file.read().filter((template) => template.archived && held.templateIds.includes(template.id));
      const ids = archived.map(({ id }) => id);
      const restored = withArchived(ids, false);
      const isSaved = file.write(restored);
      if (file.read() !== restored) return [];
      // Otherwise the next start finds them archived, and restores them then.
      if (isSaved) pause.remove();
      back = ids;
      return ids;
    },
    handlers: {
      list: file.readNow,
      add([value]) {
        const template = readTemplate(value);
        if (!template) return file.readNow();
        return save((templates) =>
          // A sync may bring one that is here already.
          templates.some(({ id }) => id === template.id)
            ? templates.map((each) => (each.id === template.id ? template : each))
            : [...templates, template],
        );
      },
      update: ([id, patch]) => update(id, record(patch)),
      remove: ([id]) => change((templates) => templates.filter((template) => template.id !== id)),
      setAll([all = []]) {
        if (!Array.isArray(all)) return file.readNow();
        const saved = save(() => clean(all));
        back = back.filter((known) => saved.some(({ id, archived }) => archived && id === known));
        return saved;
      },
      paused: () => [...(pause.read()?.templateIds ?? []), ...back],
      retire([ids]) {
        const held = pause.read();
        const retired = new Set(texts(ids));
        back = back.filter((id) => !retired.has(id));
        return !held || pause.write({ ...held, templateIds: held.templateIds.filter((id) => !retired.has(id)) });
      },
      markSpawned: ([id, date]) => update(id, isDay(date) ? { lastSpawned: date } : {}),
    },
  };
}
