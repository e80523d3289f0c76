import type { Day } from '../shared/days';
import type { Template } from '../shared/templates';
import { request } from './operation';

/** Every request but `paused` and `retire` answers the whole list after the change, with its rules and periods put in order. */
export const templates = {
  /** Fails while the file cannot be read: a list that a page would save then must not replace it. */
  list: request<() => readonly Template[]>('templates:list'),
  /** Fails, as does `setAll`, when the list is not on the disk then. It is in force all the same, unless the user is changing. */
  add: request<(template: Template) => readonly Template[]>('templates:add'),
  update: request<(id: string, patch: Partial<Omit<Template, 'id'>>) => readonly Template[]>('templates:update'),
  remove: request<(id: string) => readonly Template[]>('templates:remove'),
  setAll: request<(templates: readonly Template[]) => readonly Template[]>('templates:set-all'),
  /** The ids of those that only a leave has archived. */
  paused: request<() => readonly string[]>('templates:paused'),
  /** Of those, the ones that stay archived when the leave is over. */
  retire: request<(ids: readonly string[]) => boolean>('templates:retire'),
  markSpawned: request<(id: string, date: Day) => readonly Template[]>('templates:mark-spawned'),
};
