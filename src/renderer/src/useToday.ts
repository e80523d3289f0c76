import { type Day, today } from '../../shared/days';
import { useTovrin } from './store/index';

/** The day it is for the user. */
export const useToday = (): Day => useTovrin(({ tz }) => today(tz));
