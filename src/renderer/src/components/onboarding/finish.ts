import { isClean } from '../../../../shared/moderation/filter';
import { DEFAULT_PET_NAME } from '../../../../shared/pet/look';
import { useTovrin } from '../../store/index';
import { onboardedHere } from '../../store/onboarding';
import { createFirstTask, type FirstTaskFlow } from './firstTask';

const DEFAULT_FOCUS_MIN = 25;

interface Outcome {
  /** Null where the user has left the pet's name as it is: it may be another device's. */
  name: string | null;
  task: FirstTaskFlow;
  dropSteps: boolean;
}

/** The choices on the way become the user's. Nothing waits for that. */
export function finishWelcome({ name, task, dropSteps }: Outcome): void {
  const { account, focusLength, setPetName, setFocusLength, setOnboarded, markOnboarded, setNavTo } =
    useTovrin.getState();
  // Nobody is told off on the first day.
  if (name !== null) setPetName((isClean(name) && name.trim()) || DEFAULT_PET_NAME);
  if (!onboardedHere() && focusLength === DEFAULT_FOCUS_MIN) setFocusLength(DEFAULT_FOCUS_MIN);
  createFirstTask(task, dropSteps);
  setOnboarded(true);
  if (account?.signedIn) markOnboarded();
  setNavTo('focus');
}
