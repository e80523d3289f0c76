import type { Tovrin } from '../../../store/index';

/** Whole minutes of unsorted focus, each bank for itself: of half a minute in both there is nothing to sort. */
export const minutesOfToday = ({ progression }: Tovrin): number =>
  Math.floor((progression?.unsortedFocusSeconds ?? 0) / 60);

export const minutesOfYesterday = ({ progression }: Tovrin): number =>
  Math.floor((progression?.unsortedGrace?.seconds ?? 0) / 60);
