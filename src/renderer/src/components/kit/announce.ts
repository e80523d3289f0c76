let region: HTMLElement | undefined;
let next: ReturnType<typeof setTimeout> | undefined;
/** A text that comes together with its place, or is the last one again, is not heard. */
const PAUSE_MS = 50;
/** Enough to read out the longest. A user who looks around the page later finds no old news there. */
const STAYS_MS = 10_000;

/** Tells screen readers what others see. */
export function announce(text: string): void {
  if (!region?.isConnected) {
    region = document.createElement('div');
    region.className = 'sr-only';
    region.setAttribute('role', 'status');
    document.body.append(region);
  }
  const place = region;
  const say = (words: string) => {
    place.textContent = words;
  };
  clearTimeout(next);
  say('');
  next = setTimeout(() => {
    say(text);
    next = setTimeout(say, STAYS_MS, '');
  }, PAUSE_MS);
}
