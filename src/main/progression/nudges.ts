import type { NudgeKind, NudgeResponse } from '../../shared/progression/nudges';
import { own } from '../../shared/read';
import { grantXp } from './experience';
import type { Growth } from './growth';

export const XP_NUDGE = 3;
const NUDGE_XP_DAILY_CAP = 15;
const NUDGE_XP_COOLDOWN_MS = 15 * 60_000;

/** The user did what the nudge asked for. */
export function recordNudge(growth: Growth, kind: NudgeKind | null, device: string): void {
  growth.document.nudgesHonored += 1;
  if (kind === 'water') growth.document.waterCount += 1;
  earnNudgeXp(growth, kind ?? 'generic');
  if (kind) logNudge(growth, kind, 'done', device);
}

function earnNudgeXp(growth: Growth, key: string): void {
  const { document, now, today } = growth;
  const earned = document.nudgeXpDay?.date === today ? document.nudgeXpDay.xp : 0;
  const xp = Math.min(XP_NUDGE, NUDGE_XP_DAILY_CAP - earned);
  const last = own(document.nudgeCreditAt, key);
  // A time to come was noted before the clock was set back.
  const rested = last === undefined || last > now || now - last >= NUDGE_XP_COOLDOWN_MS;
  if (!rested || xp <= 0) return;
  document.nudgeCreditAt = { ...document.nudgeCreditAt, [key]: now };
  document.nudgeXpDay = { date: today, xp: earned + xp };
  grantXp(growth, 'body', xp);
}

/** Each device counts under its own id, so that a merge can take the larger count of each. */
export function logNudge({ document, today }: Growth, kind: NudgeKind, response: NudgeResponse, device: string): void {
  const kinds = own(document.nudgeDays, today) ?? {};
  const answers = own(kinds, kind) ?? {};
  const devices = own(answers, response) ?? {};
  const counted = { ...devices, [device]: (own(devices, device) ?? 0) + 1 };
  document.nudgeDays = {
    ...document.nudgeDays,
    [today]: { ...kinds, [kind]: { ...answers, [response]: counted } },
  };
}
