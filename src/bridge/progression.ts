import type { Day } from '../shared/days';
import type { AchievementStatus } from '../shared/progression/achievements';
import type { SyncedProgression } from '../shared/progression/document';
import type { NudgeKind, NudgeResponse } from '../shared/progression/nudges';
import type {
  ChartedProgression,
  ProgressionView,
  StreakMoment,
  StreakNow,
  YesterdaySummary,
} from '../shared/progression/view';
import type { SatBefore } from '../shared/timer';
import { event, notice, request } from './operation';

/** Nearly every request answers the view after the change. Seconds and minutes count as whole numbers. */
export const progression = {
  get: request<() => ProgressionView>('progression:get'),
  onUpdate: event<(view: ProgressionView) => void>('progression:update'),

  logBreak: request<(minutes: number) => ProgressionView>('progression:log-break'),
  /** Adds focus to today, or takes it back when negative; `sourceId` is the task or step that it belongs to. */
  adjustFocus: request<(seconds: number, sourceId?: string) => ProgressionView>('progression:adjust-focus'),
  /**
   * A focus that was stopped before its end; `free` when it had no task. Of that, `banked` seconds are unsorted focus already.
   */
  creditStoppedFocus: request<
    (seconds: number, options?: { free?: boolean; banked?: number } & Partial<SatBefore>) => ProgressionView
  >('progression:credit-stopped-focus'),
  recordSocial: request<(xp: number) => ProgressionView>('progression:record-social'),

  getCharted: request<() => ChartedProgression>('progression:get-charted'),

  /** The part that the devices of an account exchange. */
  getRaw: request<() => SyncedProgression>('progression:get-raw'),
  mergeRemote: request<(remote: SyncedProgression) => ProgressionView>('progression:merge-remote'),

  recordFreeFocus: request<(seconds: number, day?: Day) => ProgressionView>('progression:record-free-focus'),
  /** Sorts unsorted focus onto a task; `moved` is what there was of it. With `orNothing` it is all that was asked, or none. */
  allocateUnsorted: request<
    (seconds: number, day?: Day, orNothing?: boolean) => { view: ProgressionView; moved: number }
  >('progression:allocate-unsorted'),
  /** The user is here for the first time since the day began: from now on they can still sort yesterday's focus for a while. */
  greetDay: request<() => ProgressionView>('progression:greet-day'),
  refundUnsorted: request<(seconds: number) => ProgressionView>('progression:refund-unsorted'),

  recordNudge: request<(kind: NudgeKind) => ProgressionView>('progression:record-nudge'),
  recordNudgeResponse: notice<(kind: NudgeKind, response: NudgeResponse) => void>('progression:record-nudge-response'),
  recordActivity: request<(minutes: number) => ProgressionView>('progression:record-activity'),
  recordSocialActivity: request<(minutes: number) => ProgressionView>('progression:record-social-activity'),
  recordTaskDone: request<(kind?: 'task' | 'subtask') => ProgressionView>('progression:record-task-done'),
  recordTaskUndone: request<(kind?: 'task' | 'subtask') => ProgressionView>('progression:record-task-undone'),
  recordSharedFocus: notice<(seconds: number, day?: Day) => void>('progression:record-shared-focus'),
  /** Focus that ran without being credited as a session still earns streak freezes. */
  recordFreezeIdle: notice<(seconds: number) => void>('progression:record-freeze-idle'),

  getAchievements: request<() => AchievementStatus[]>('progression:get-achievements'),
  achievementEarned: request<(id: string) => boolean>('progression:achievement-earned'),
  /** One badge at a time. */
  onAchievementUnlocked: event<(ids: string[]) => void>('achievement:unlocked'),

  onStreakExtended: event<(moment: StreakMoment) => void>('streak:extended'),
  streakPending: request<() => StreakMoment | null>('progression:streak-pending'),
  streakNow: request<() => StreakNow>('progression:streak-now'),
  streakAck: notice<(scope: string, date: Day) => void>('progression:streak-ack'),

  yesterday: request<() => YesterdaySummary | null>('progression:yesterday'),
};
