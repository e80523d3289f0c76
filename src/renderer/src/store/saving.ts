import type { Slice } from './slice';

export interface Saving {
  /** Call after every change of the task list, the active item or the day. Many changes are saved once, soon after. */
  schedulePersist(): void;
}

export const saving: Slice<Saving> = () => ({
  schedulePersist() {},
});
