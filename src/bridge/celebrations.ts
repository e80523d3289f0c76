import { notice } from './operation';

/**
 * Badges unlocked, skies discovered and streaks extended reach a page only while a part of it listens for them here. A
 * celebration that a page does not report as played comes again: to the next part that listens, or to the next page.
 */
export const celebrations = {
  /** `host` names the part of the page; `channels` are those of the events that it plays. */
  attach: notice<(host: string, channels: string[]) => void>('celebrations:attach'),
  detach: notice<(host: string) => void>('celebrations:detach'),
  /** Shown, skipped or dropped: `a:` and the badge, or `d:` and the day of the sky. */
  played: notice<(key: string) => void>('celebrations:played'),
};
