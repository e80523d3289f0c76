import { settledTicket } from '../../sync/scope';

let hosts = 0;

/**
 * Has the core hand over the celebrations of these channels; subscribe to them first. It begins once the user is
 * settled, and ends with the function that it answers: celebrations that were not reported as played then come again,
 * to the next listener.
 */
export function listenOnLane(name: string, channels: string[]): () => void {
  const { celebrations } = window.api;
  hosts += 1;
  const host = `${name}:${hosts}`;
  let state: 'waiting' | 'attached' | 'over' = 'waiting';
  void settledTicket().then(() => {
    if (state === 'over') return;
    celebrations.attach(host, channels);
    state = 'attached';
  });
  return () => {
    if (state === 'attached') celebrations.detach(host);
    state = 'over';
  };
}

/** `a:` and a badge, or `d:` and the day of a sky: it does not come again. */
export const lanePlayed = (key: string): void => window.api.celebrations.played(key);
