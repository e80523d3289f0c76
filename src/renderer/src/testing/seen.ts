import { SEEN_MS } from '../components/kit/presses';

/** As long as a person needs to see what has come. A click of a test waits for that by itself, a key does not. */
export const seen = () => new Promise((resolve) => setTimeout(resolve, SEEN_MS));
