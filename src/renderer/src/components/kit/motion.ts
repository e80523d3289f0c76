/** Asked at the moment that something wants to move. */
export const reducedMotion = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches;

/** `--ease-out`, for movements that a script plays. */
export const EASE_OUT = 'cubic-bezier(0.22, 0.61, 0.36, 1)';
