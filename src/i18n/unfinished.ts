import type { Lang } from './languages';

/** Languages whose texts are still being written. The build leaves them out, and the check forgives them missing texts. */
export const UNFINISHED: readonly Lang[] = ['sv', 'ms', 'fil'];
