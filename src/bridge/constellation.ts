import type { Day } from '../shared/days';
import { event } from './operation';

export const constellation = {
  /** A sky was discovered on this device. */
  onDiscovered: event<(date: Day) => void>('constellation:discovered'),
};
