/**
 * Endless movement costs more than all else that a page does, all day long. Marks on the page tell the styles when it
 * need not; `pageMarks.ts` follows them for the rest.
 */

type Mark = 'data-unseen' | 'data-alone' | 'data-lull' | 'data-rests';
const mark = (name: Mark, is: boolean) => document.documentElement.toggleAttribute(name, is);

/** The window is hidden or minimised. The browser is told to take such a window for a visible one, and would draw on. */
export function markUnseen(): void {
  window.api.window.onShownChange((shown) => mark('data-unseen', !shown));
}

const ALONE_MS = 30_000;
const TURN_MS = 9000;

const WAKE = 'petwake';
/** Something happens to the pet: it does not rest now. */
export const wakePet = (): void => void window.dispatchEvent(new Event(WAKE));

/**
 * Nobody has been at the window for a while. Then the sky stands still (`data-alone`), scenes move for some time and rest for
 * as long (`data-lull`), and so does the pet (`data-rests`), unless something happens to it.
 */
export function letPetRest(): void {
  let touchedAt = performance.now();
  let wokenAt = touchedAt;
  const marked = new Map<Mark, boolean>();
  const set = (name: Mark, is: boolean) => {
    if (marked.get(name) !== is) mark(name, is);
    marked.set(name, is);
  };
  const wake = () => {
    wokenAt = performance.now();
    set('data-rests', false);
  };
  const touch = () => {
    touchedAt = performance.now();
    wake();
    set('data-alone', false);
    set('data-lull', false);
  };
  for (const type of ['pointermove', 'keydown']) window.addEventListener(type, touch, { capture: true, passive: true });
  window.addEventListener(WAKE, wake);
  setInterval(() => {
    const alone = performance.now() - touchedAt > ALONE_MS;
    const calm = performance.now() - wokenAt > ALONE_MS;
    set('data-alone', alone);
    set('data-lull', alone && !marked.get('data-lull'));
    set('data-rests', calm && !marked.get('data-rests'));
  }, TURN_MS);
}
