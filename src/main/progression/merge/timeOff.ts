import type { Day } from '../../../shared/days';
import type { Leave, SyncedProgression } from '../../../shared/progression/document';
import { own } from '../../../shared/read';
import type { Growth } from '../growth';
import { isWithdrawn, larger, mergeMarks } from '../marks';
import { endOf, normalLeaves } from '../timeOff/leaves';
import { storeWorkDays, workDays } from '../timeOff/workDays';

export function mergeTimeOff({ document, now }: Growth, remote: SyncedProgression): void {
  document.restDays = { ...document.restDays, ...remote.restDays };
  storeWorkDays(document, mergeMarks(workDays(document), workDays(remote)));
  document.restWeekCorrected = { ...document.restWeekCorrected, ...remote.restWeekCorrected };
  if (isLaterSchedule(remote, document)) {
    document.restSchedule = remote.restSchedule;
    document.restScheduleAt = remote.restScheduleAt;
  }

  document.leavesRemoved = larger(document.leavesRemoved, remote.leavesRemoved);
  const latest = new Map<Day, Leave>();
  for (const leave of [...document.leaves, ...remote.leaves]) {
    const held = latest.get(leave.from);
    const isGone = isWithdrawn(leave.editedAt, own(document.leavesRemoved, leave.from));
    if (!isGone && (!held || isLater(leave, held))) latest.set(leave.from, leave);
  }
  document.leaves = normalLeaves([...latest.values()], now);
}

/** Of two edits at the same time, the longer leave counts as the later. */
const isLater = (leave: Leave, held: Leave): boolean =>
  leave.editedAt === held.editedAt ? endOf(leave) > endOf(held) : leave.editedAt > held.editedAt;

type Schedule = Pick<SyncedProgression, 'restSchedule' | 'restScheduleAt'>;

/** Two that were set at the same time, or nobody knows when, still need one that all devices prefer. */
function isLaterSchedule(one: Schedule, other: Schedule): boolean {
  const rank = ({ restSchedule }: Schedule) => `${restSchedule?.since ?? ''} ${restSchedule?.weekdays ?? ''}`;
  const by = one.restScheduleAt - other.restScheduleAt;
  return by > 0 || (by === 0 && rank(one) > rank(other));
}
