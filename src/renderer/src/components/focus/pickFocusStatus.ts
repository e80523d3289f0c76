import type { Tovrin } from '../../store/index';
import { isRestingToday } from '../../store/timeOff';

type Known = Pick<Tovrin, 'pendingBreak' | 'timer' | 'progression' | 'timeOff' | 'workOverrideDay'>;

/** What the pet says under itself: the key of the text. */
export function pickFocusStatus(state: Known) {
  const { pendingBreak, timer, progression } = state;
  if (pendingBreak) return pendingBreak.type === 'long' ? 'break.suggestLong' : 'break.suggest';
  if (timer?.kind) return timer.kind === 'focus' ? 'focus.statusFocusing' : 'focus.statusBreaking';
  if (isRestingToday(state)) return 'timeoff.focus.status';
  const energy = progression?.energy ?? 100;
  if (energy < 35) return 'enc.tired';
  return energy < 70 ? 'enc.idleMid' : 'enc.idle';
}
