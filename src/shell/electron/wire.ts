/** How the two ends of the bridge find each other; both sides of the process border read this. */
export const channels = {
  request: 'tovrin:request',
  notice: 'tovrin:notice',
  blocking: 'tovrin:blocking',
  event: 'tovrin:event',
} as const;

/** Electron would pass a failure on with words of its own around it. */
export type Answer = { value: unknown } | { error: string };

/** The page's process gets what its page must know at once as one of its arguments. */
export const FACTS = '--tovrin-facts=';
