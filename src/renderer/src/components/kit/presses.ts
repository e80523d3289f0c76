/**
 * A press belongs to what the user saw when they made it. This holds for everything on the page, whoever draws it:
 *
 * - The second click of a double click is meant for what the first one pressed. On another control, or on one that says
 *   something else by now, it does nothing, also where that acts as soon as the pointer is down. Parts that turn under
 *   the pointer, such as the numbers of a wheel, are one control: that is the element with `data-one`.
 * - An element with `data-settles` has just come by itself, or folds away: it takes no press.
 * - A press that closes something closes nothing beneath that as well.
 * - A key that is held presses once.
 *
 * Nothing but presses and keys is looked at, and nothing is laid over the page: what shows while it is pointed at would go.
 */

/** A slow double click takes so long; so does seeing what has come. */
const SEEN_MS = 500;
/** Nobody who presses twice moves further in between. With a mouse, the next button may be as near as a finger's second tap. */
const DOUBLE_PX = 4;
const DOUBLE_TAP_PX = 16;

/** Controls, and layers over the page that end with a press on their ground. */
const CONTROLS = 'button, input, select, textarea, a, li, [role="dialog"], [role="alertdialog"]';
const GROUNDS = '[data-dialog], [data-ground]';

/** The field of a label is meant with it. */
function controlAt(target: Element): Element | null {
  return target.closest('[data-one]') ?? target.closest('label')?.control ?? target.closest(`${CONTROLS}, ${GROUNDS}`);
}

/** Numbers only count, and a switch stays one, whatever it says. */
const nameOf = (control: Element | null) =>
  control?.matches('button:not([aria-pressed])')
    ? (control.ariaLabel ?? control.textContent)?.replace(/\p{N}+/gu, '')
    : undefined;

export const settles = (target: Element | null): boolean => Boolean(target?.closest('[data-settles]'));

/** Lets an element take no press until it has been seen. Nobody sees it before it is painted. */
export function settle(element: HTMLElement): void {
  element.dataset.settles = '';
  requestAnimationFrame(() => setTimeout(() => delete element.dataset.settles, SEEN_MS));
}

let pressing = false;

/** Elements that are drawn while this holds were asked for by the user, and did not come by themselves. */
export const isPressing = (): boolean => pressing;

function notePressing(): void {
  pressing = true;
  setTimeout(() => {
    pressing = false;
  });
}

let holding: ReturnType<typeof setTimeout>;

/** The system itself answers a double click on the title bar, also where only its second half meets that. */
function holdTitleBar(): void {
  const { dataset } = document.documentElement;
  dataset.pressed = '';
  clearTimeout(holding);
  holding = setTimeout(() => delete dataset.pressed, SEEN_MS);
}

function drop(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** What a press is made on, as the user sees it. */
function seenAt(target: Element) {
  const control = controlAt(target);
  return { control, name: nameOf(control) };
}
type Seen = ReturnType<typeof seenAt>;
const isSame = (first: Seen | undefined, second: Seen) =>
  first?.control === second.control && first.name === second.name;

/** How the press that is under way began. */
let began: { event: PointerEvent; on: Seen } | undefined;
/** How the last one ended. */
let ended: PointerEvent | undefined;
/** The press that is under way has closed something. */
let hasClosed = false;

function onPointerDown(event: PointerEvent): void {
  const first = began;
  began = { event, on: seenAt(event.target as Element) };
  hasClosed = false;
  // Only clicks are counted by the browser. A press that went elsewhere was a drag, and the next may be one too.
  const most = event.pointerType === 'mouse' ? DOUBLE_PX : DOUBLE_TAP_PX;
  const isSecond =
    first &&
    ended &&
    event.timeStamp - first.event.timeStamp < SEEN_MS &&
    [first.event, ended].every((at) => Math.hypot(event.screenX - at.screenX, event.screenY - at.screenY) < most);
  if (isSecond && event.isTrusted && !isSame(first.on, began.on)) event.stopImmediatePropagation();
}

let usedAt = Number.NEGATIVE_INFINITY;
/** The user has ticked something off, or is done with a menu. */
export function noteUse(): void {
  usedAt = performance.now();
}
/** The milliseconds since then. */
export const sinceUse = (): number => performance.now() - usedAt;

let last: Seen | undefined;

function onClick(event: MouseEvent): void {
  const target = event.target as Element;
  const first = last;
  last = seenAt(target);
  const { control } = last;
  if (control?.matches('[type="checkbox"]')) noteUse();
  holdTitleBar();
  const isAstray = event.detail > 1 && !isSame(first, last);
  const isVoid = isAstray || settles(target) || (hasClosed && control?.matches(GROUNDS));
  // A click that code makes is always meant.
  if (isVoid && event.isTrusted) drop(event);
  else notePressing();
}

function onKeyDown(event: KeyboardEvent): void {
  const { key, repeat } = event;
  const target = event.target as Element;
  // Held in a text, it goes on writing.
  const writes = target.matches(key === ' ' ? 'input:not([type="checkbox"]), textarea' : 'textarea');
  const presses = key === 'Escape' || (['Enter', ' '].includes(key) && !writes);
  if (presses && (repeat || settles(target))) drop(event);
  else notePressing();
}

/**
 * Closes something with a press anywhere but in it. The press still reaches what it was made on, unless that is the ground of
 * something beneath, which would close too. Returns the function that ends this.
 */
export function onPressBeside(isInside: (target: Node) => boolean, close: () => void): () => void {
  const press = ({ type, button, detail, target }: MouseEvent) => {
    // The right button is a step back, which closes the topmost thing by itself. The second half of a double click may lie
    // beside only because the first has made it smaller, and a key presses where the focus is.
    if (button === 2 || detail !== 1 || isInside(target as Node)) return;
    // Who marks a text may let go beside.
    if (began && isInside(began.event.target as Node)) return;
    if (type === 'click' && hasClosed) return;
    hasClosed = true;
    close();
  };
  // Where a control has taken the pointer for itself, only the click is left.
  const types = ['mousedown', 'click'] as const;
  for (const type of types) document.addEventListener(type, press, true);
  return () => {
    for (const type of types) document.removeEventListener(type, press, true);
  };
}

// Before anybody else listens: components need not know of all this.
if (typeof document !== 'undefined') {
  document.addEventListener('pointerdown', onPointerDown, true);
  document.addEventListener('pointerup', (event) => (ended = event), true);
  document.addEventListener('click', onClick, true);
  document.addEventListener('keydown', onKeyDown, true);
}
