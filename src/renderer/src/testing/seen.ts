import { SEEN_MS } from '../components/kit/presses';

/**
 * As long as a person needs to see what has come, from when it is painted. A click of a test waits for that by itself, a key
 * does not.
 */
export async function seen(): Promise<void> {
  await new Promise((resolve) => setTimeout(resolve, SEEN_MS));
  while (document.querySelector('[data-settles]')) await new Promise(requestAnimationFrame);
}
