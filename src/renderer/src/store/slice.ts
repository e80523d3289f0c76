import type { StateCreator } from 'zustand';
import type { Tovrin } from './index';

/**
 * How the store is written
 *
 * - A slice is one concern: a function that answers its fields, with what is true before anything is known, and the
 *   actions that change them. `index.ts` only joins the slices.
 * - An action changes the store first, so that the screen answers at once, and then tells the core. It reads with
 *   `get()`, anew after every `await`, and calls other actions through `get()`. It fails when the core refuses the
 *   user's wish; a message that is only told to the core fails silently.
 * - Records that a change does not touch stay the same objects, so that only changed ones are drawn anew
 *   (`taskList.ts`).
 * - A calculation is a pure function in `shared/`, or stands beside the slice when it knows the store's words.
 * - A source outside the page has a file in `connect/`: a function that follows its source and answers the one that
 *   ends it.
 * - A component selects only what it shows: `useTovrin((state) => state.timer?.kind)`, not the whole timer, which changes
 *   every second. Code without React uses `useTovrin.getState()`.
 */
export type Slice<Part> = StateCreator<Tovrin, [], [], Part>;
