import type { TimerSnapshot } from '../timer';
import type { PetMood } from './look';

/** Energy below which the pet is tired. */
const TIRED_THRESHOLD = 35;

/** The mood of the user's own pet. `adaptFocus` and `adaptBreak` are the user's settings for its face. */
export function deriveMood(
  timer: Pick<TimerSnapshot, 'isRunning' | 'kind'> | null | undefined,
  isCelebrating: boolean,
  energy = 100,
  adaptFocus = true,
  adaptBreak = true,
  dayOff = false,
): PetMood {
  if (isCelebrating) return 'celebrating';
  if (timer?.isRunning && timer.kind) {
    if (timer.kind === 'focus' ? adaptFocus : adaptBreak) return timer.kind === 'focus' ? 'focused' : 'resting';
  }
  if (dayOff) return 'dayOff';
  return energy < TIRED_THRESHOLD ? 'tired' : 'idle';
}
