/**
 * What moves without end costs more than all else that a page does, all day long. Marks on the page tell the styles when it
 * need not; `pageMarks.ts` follows them for the rest.
 */

const mark = (name: 'data-unseen' | 'data-rests' | 'data-alone', is: boolean) =>
  document.documentElement.toggleAttribute(name, is);

/** The window is hidden or minimised. The browser is told to take such a window for a visible one, and would draw on. */
export function markUnseen(): void {
  window.api.window.onShownChange((shown) => mark('data-unseen', !shown));
}

const ALONE_MS = 30_000;
const TURN_MS = 9000;

const WAKE = 'petwake';
/** Something happens to the pet: it does not rest now. What is large does, as long as nobody is near. */
export const wakePet = (): void => void window.dispatchEvent(new Event(WAKE));

/**
 * Nobody has been at the window for a while: the pet breathes for some time, then rests for as long. What is large rests all
 * the time.
 */
export function letPetRest(): void {
  let touchedAt = performance.now();
  let wokenAt = touchedAt;
  let rests = false;
  let alone = false;
  const turn = (now: boolean) => {
    if (now !== rests) mark('data-rests', now);
    rests = now;
  };
  const wake = () => {
    wokenAt = performance.now();
    turn(false);
  };
  const touch = () => {
    touchedAt = performance.now();
    wake();
    if (alone) mark('data-alone', false);
    alone = false;
  };
  for (const type of ['pointermove', 'keydown']) window.addEventListener(type, touch, { capture: true, passive: true });
  window.addEventListener(WAKE, wake);
  setInterval(() => {
    const now = performance.now();
    if (!alone && now - touchedAt > ALONE_MS) {
      alone = true;
      mark('data-alone', true);
    }
    turn(!rests && now - wokenAt > ALONE_MS);
  }, TURN_MS);
}
