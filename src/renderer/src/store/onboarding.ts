import type { AccountView } from '../../../shared/account';
import { keep, readKept } from './kept';
import { blueprintToTask } from './newTask';
import { pageToursSeen } from './preferences';
import type { Slice } from './slice';

const RETURNING = 'tovrin.returning';

/** From now on this device has somebody who comes back. */
export const rememberReturning = () => keep(RETURNING, '1');
/** Whether somebody has been welcomed on this device. */
export const onboardedHere = (): boolean => readKept(RETURNING) === '1';

/** Where an account that has just signed in was welcomed, if it need not be here; null when the welcome goes on. */
export function knownFrom({ usedDesktopBefore, onboarded }: AccountView & { usedDesktopBefore?: boolean }) {
  if (usedDesktopBefore) return 'here';
  return onboarded && !onboardedHere() ? 'elsewhere' : null;
}

/** The introduction of a new user. The parts they have seen stand in the preferences. */
export interface Onboarding {
  /** The user is being led around the panel. */
  tourActive: boolean;
  /** A user who has just been welcomed is led around each page when they first open it. */
  setOnboarded(done: boolean): void;
  /** Tells the account, so that the user is welcomed on no other device. */
  markOnboarded(): void;
  /** The account knows this program from before: nothing is shown. */
  markReturningOnboarded(): void;
  /** It was welcomed by another program: this one only shows its pages. */
  markOnboardedElsewhere(): void;
  /** Gives a tour something to point at while the list is empty. */
  seedExampleTask(title: string, minutes: number): void;
}

export const onboarding: Slice<Onboarding> = (set, get) => ({
  tourActive: false,
  setOnboarded: (onboarded) => get().setPreferences({ onboarded, ...(onboarded && pageToursSeen(false)) }),
  markOnboarded() {
    set(({ account }) => ({ account: account && { ...account, onboarded: true } }));
    window.api.account.markOnboarded().catch(() => undefined);
  },
  markReturningOnboarded: () => get().setPreferences({ onboarded: true, tourSeen: true, ...pageToursSeen(true) }),
  markOnboardedElsewhere: () => get().setPreferences({ onboarded: true, tourSeen: false, ...pageToursSeen(false) }),
  seedExampleTask(title, minutes) {
    if (get().tasks.length > 0) return;
    const task = { ...blueprintToTask({ title, minutes, chunks: [] }), isExample: true };
    get().editTasks(() => [task]);
    get().expandTaskCard(task.id);
  },
});
