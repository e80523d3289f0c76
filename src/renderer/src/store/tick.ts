import type { Slice } from './slice';

export interface Tick {
  /** Ticks an open task off, or opens a done one again. */
  toggleTask(taskId: string): void;
  toggleChunk(taskId: string, chunkId: string): void;
}

export const tick: Slice<Tick> = () => ({
  toggleTask() {},
  toggleChunk() {},
});
