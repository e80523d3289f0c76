import type { Tovrin } from './index';

/**
 * Whether a signed-in user has to confirm now that they are of age and accept the terms. It waits for the end of a focus or
 * a climb, and nobody is asked before the service has said that they have not.
 */
export const isLegalGateOpen = ({ account, timer, climbOpen }: Tovrin): boolean =>
  account?.signedIn === true && account.termsAccepted === false && timer?.kind !== 'focus' && !climbOpen;
