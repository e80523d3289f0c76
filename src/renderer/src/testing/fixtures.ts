/*
 * Builds complete records for tests, each from fixed defaults with the test's own fields spread
 * over them last. The spread is shallow: a test that gives `security` or `streakFreeze` replaces
 * that whole object and has to supply its other fields too. Each call makes new objects and
 * arrays, so a change in one test's record does not reach another. Dates stand at 4 March 2026
 * whatever the clock says, except `energyAt`, which is the moment of the call.
 */
import type { AccountView } from '../../../shared/account';
import type { MusicTrack } from '../../../shared/media/music';
import type { TimeOffState } from '../../../shared/progression/timeOff';
import type { ProgressionView } from '../../../shared/progression/view';
import type { Chunk, Task } from '../../../shared/tasks';
import type { Template } from '../../../shared/templates';

/** Sound records to which a test adds only what matters to it. An id is the title, unless it is given. */

export const aStep = (title: string, more: Partial<Chunk> = {}): Chunk => ({ id: title, title, done: false, ...more });

/**
 * Two tasks with one title also share an id, so a test that needs both must give an id to one.
 * There is no `plannedFor`: `turn` in `coreWithTimer` then takes the list's `currentDay`, or today
 * if the list has none, and so does not drop the task on the first rollover of a list without a
 * day.
 */
export const aTask = (title: string, more: Partial<Task> = {}): Task => ({
  ...aStep(title),
  createdAt: '2026-03-04T08:00:00.000Z',
  chunks: [],
  ...more,
});

/** It made its last task on the day of the fixtures. */
export const aTemplate = (title: string, more: Partial<Template> = {}): Template => ({
  id: title,
  title,
  chunks: [],
  recurrence: { type: 'daily' },
  lastSpawned: '2026-03-04',
  ...more,
});

/** Somebody who begins today. */
export const aView = (more: Partial<ProgressionView> = {}): ProgressionView => ({
  energy: 100,
  energyAt: Date.now(),
  energyIdlePerMin: 2,
  energyBusySince: null,
  tracks: [],
  overallLevel: 1,
  title: 1,
  titleRank: 1,
  overallIntoLevel: 0,
  overallSpan: 100,
  streak: 0,
  longestStreak: 0,
  totalFocusMinutes: 0,
  weeklyFocusMinutes: 0,
  todayFocusMinutes: 0,
  unsortedFocusSeconds: 0,
  unsortedGrace: null,
  todayCompletions: 0,
  todaySessions: 0,
  totalCompletions: 0,
  totalSubtasks: 0,
  sessionsCompleted: 0,
  todayBreakSeconds: 0,
  nudgesHonored: 0,
  daysTogether: 1,
  focusMaxBlockMinutes: 180,
  focusMaxBlockKnown: false,
  streakFreeze: { available: 0, max: 3, bankSeconds: 0, nextThreshold: 3600, progressPct: 0 },
  streakToday: { focusSeconds: 0, needSeconds: 1500, met: false, resting: false },
  ...more,
});

/**
 * `today` does not follow the clock; a test that moves the time passes its own day, as
 * `coreWithTimer` does when it answers `timeOff.get`.
 */
export const aTimeOff = (more: Partial<TimeOffState> = {}): TimeOffState => ({
  today: '2026-03-04',
  restSchedule: null,
  weeks: [],
  leaves: [],
  timeOffDays: [],
  templatesPausedToday: false,
  templatesPausedTomorrow: false,
  lastFocusAt: null,
  ...more,
});

/** Nobody is signed in, unless the test says who is. */
export const anAccount = (more: Partial<AccountView> = {}): AccountView => ({
  signedIn: false,
  email: '',
  name: '',
  firstName: '',
  lastName: '',
  checkedAt: '',
  onboarded: false,
  onboardingToken: null,
  petBirthday: null,
  founder: false,
  security: {
    hasUsablePassword: true,
    emailVerified: false,
    phone: null,
    phoneVerified: false,
    provider: null,
    twoFactorEnabled: false,
    twoFactorChannel: null,
    twoFactorChannels: [],
  },
  scheduledForDeletionAt: null,
  offline: false,
  emailConfirmed: false,
  termsAccepted: null,
  ...more,
});

/**
 * Here the id comes first and the title is made from it: 3 gives "Track 3". All tracks share
 * category 1 unless told otherwise.
 */
export const aTrack = (id: number, more: Partial<MusicTrack> = {}): MusicTrack => ({
  id,
  title: `Track ${id}`,
  categoryId: 1,
  kind: 'streamed',
  tags: [],
  liked: false,
  playable: true,
  ...more,
});
