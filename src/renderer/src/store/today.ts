import { type Day, today } from '../../../shared/days';
import { useTovrin } from './index';

/** Today, where the user lives. */
export const todayStr = (): Day => today(useTovrin.getState().tz);
