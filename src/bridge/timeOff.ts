import { event, notice } from './operation';

export const timeOff = {
  /** Whether the user has today off: the tray then offers to work all the same. */
  notifyResting: notice<(resting: boolean) => void>('timeoff:resting'),
  /** The user wants to work today. */
  onWorkToday: event<() => void>('timeoff:work-today'),
};
