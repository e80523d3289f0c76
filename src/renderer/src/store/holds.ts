import type { Slice } from './slice';

/** What may be in the way of a celebration that waits for its moment. */
export interface HoldInput {
  /** A focus is open, paused or not. */
  focusing: boolean;
  /** The user has not been welcomed, or led around the panel. */
  firstRun: boolean;
  /** A new tier or level is about to be celebrated. */
  ceremonyPending: boolean;
  achievementsWaiting: number;
  /** Bottom sheets other than its own. */
  otherSheets: number;
  /** A dialog or the card of a tour. To find out costs something: ask only when nothing else is in the way. */
  dialogOpen: boolean;
  /** The user sits with others, or is about to. */
  roomSeat: boolean;
  /** A cheer is delivered, or its banner waits for its place. */
  cheerShowing: boolean;
  minimalistHeld: boolean;
  /** The user has not this window before them. */
  away: boolean;
}

/** The first that holds is the reason. */
const REASONS = {
  focus: ({ focusing }: HoldInput) => focusing,
  'first-run': ({ firstRun }: HoldInput) => firstRun,
  ceremony: ({ ceremonyPending }: HoldInput) => ceremonyPending,
  achievement: ({ achievementsWaiting }: HoldInput) => achievementsWaiting > 0,
  sheet: ({ otherSheets }: HoldInput) => otherSheets > 0,
  dialog: ({ dialogOpen }: HoldInput) => dialogOpen,
  room: ({ roomSeat }: HoldInput) => roomSeat,
  cheer: ({ cheerShowing }: HoldInput) => cheerShowing,
  minimalist: ({ minimalistHeld }: HoldInput) => minimalistHeld,
  away: ({ away }: HoldInput) => away,
};
export type HoldReason = keyof typeof REASONS;

/** Why the celebration has to wait; undefined when it may play. */
export const holdReason = (input: HoldInput): HoldReason | undefined =>
  (Object.keys(REASONS) as HoldReason[]).find((reason) => REASONS[reason](input));

/** Whether one that plays has to leave at once. */
export const mustYield = ({ focusing, roomSeat }: Pick<HoldInput, 'focusing' | 'roomSeat'>): boolean =>
  focusing || roomSeat;

/** What celebrations know of each other, and what has to wait for them. */
export interface Holds {
  /** The climb of the streak is on screen. */
  climbOpen: boolean;
  setClimbOpen(open: boolean): void;
  /** Cards of achievements and found skies that are still to be shown. */
  achievementsWaiting: number;
  setAchievementsWaiting(count: number): void;
}

export const holds: Slice<Holds> = (set) => ({
  climbOpen: false,
  setClimbOpen: (climbOpen) => set({ climbOpen }),
  achievementsWaiting: 0,
  setAchievementsWaiting: (count) => set({ achievementsWaiting: Math.max(0, count) }),
});
