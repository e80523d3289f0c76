let region: HTMLElement | undefined;
/** A text that comes together with its place, or is the last one again, is not heard. */
const PAUSE_MS = 50;

/** Tells screen readers what others see. */
export function announce(text: string): void {
  if (!region?.isConnected) {
    region = document.createElement('div');
    region.className = 'sr-only';
    region.setAttribute('role', 'status');
    document.body.append(region);
  }
  region.textContent = '';
  setTimeout(() => {
    if (region) region.textContent = text;
  }, PAUSE_MS);
}
