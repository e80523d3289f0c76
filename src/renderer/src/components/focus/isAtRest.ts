import type { Tovrin } from '../../store/index';
import { isRestingToday } from '../../store/timeOff';
import { hasSessionCard } from '../rooms/inRoom';

/**
 * A day off has the place of the timer. What runs and what is offered come first: in a group's room the others see the user
 * sit there until they answer.
 */
export const isAtRest = (state: Tovrin): boolean =>
  isRestingToday(state) && !state.timer?.kind && !state.pendingBreak && !hasSessionCard(state);
