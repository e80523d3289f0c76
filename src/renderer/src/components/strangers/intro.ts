import { keep, readKept } from '../../store/kept';

const INTRO_SEEN_KEY = 'tovrin.strangerIntroSeen.v1';

/** Whether a guest was told, on this device, how it goes with strangers. */
export const introSeen = (): boolean => readKept(INTRO_SEEN_KEY) === '1';
export const markIntroSeen = (): void => keep(INTRO_SEEN_KEY, '1');
