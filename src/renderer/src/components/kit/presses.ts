/**
 * A press belongs to what the user saw when they made it. This holds for everything on the page, whoever draws it:
 *
 * - The second press at one place, so soon after the first, is meant for what took that. Where something else has come since,
 *   or a button has got another name, it does nothing. Presses on one control that stands all count, however quick. Parts
 *   that turn under the pointer, such as the numbers of a wheel, are one control: that is the element with `data-one`.
 * - An element with `data-settles` has just come by itself, or is about to go: it takes no press, and lets none
 *   through. One that has only been moved still takes keys, which are meant for what has the focus.
 * - A press that closes something closes nothing beneath that as well.
 *
 * Keys that press are treated alike. A screen reader, which presses what it names, only meets the second rule.
 */

/** A slow double click takes so long; so does seeing what has come. */
export const SEEN_MS = 500;

/** A hand slips so far between two clicks, in pixels. */
const SLIP = 5;

/** Controls, and layers over the page that end with a press on their ground. */
const CONTROLS = 'button, input, select, textarea, a, li, [role="dialog"], [role="alertdialog"]';
const GROUNDS = '[data-dialog], [data-ground]';

/** The field of a label is meant with it. */
function controlAt(target: EventTarget | null): Element | null {
  if (!(target instanceof Element)) return null;
  return target.closest('[data-one]') ?? target.closest('label')?.control ?? target.closest(`${CONTROLS}, ${GROUNDS}`);
}

export const settles = (target: EventTarget | null): boolean =>
  target instanceof Element && target.closest('[data-settles]') !== null;

/** For presses without a pointer, which miss nothing that has moved. */
const settlesForKeys = (target: EventTarget | null): boolean =>
  target instanceof Element && target.closest('[data-settles=""]') !== null;

const settling = new WeakMap<HTMLElement, symbol>();

/** Lets an element take no press until it has been seen, or is gone. Nobody sees it before it is painted. */
export function settle(element: HTMLElement, why: '' | 'moved' = ''): void {
  const turn = Symbol();
  settling.set(element, turn);
  element.dataset.settles = why;
  const end = () => {
    if (settling.get(element) === turn) delete element.dataset.settles;
  };
  requestAnimationFrame(() => setTimeout(end, SEEN_MS));
}

/** Takes the presses in an area, also from the title bar, which the system would answer itself. */
function cover({ x, y, width, height }: DOMRect): HTMLElement {
  const pane = document.createElement('div');
  pane.className = 'press-pane';
  pane.dataset.settles = '';
  Object.assign(pane.style, { left: `${x}px`, top: `${y}px`, width: `${width}px`, height: `${height}px` });
  // It makes way for a wheel. Had it let the first turn pass, the browser would go on scrolling the pane until the wheel rests.
  const giveWay = (event: WheelEvent) => {
    event.preventDefault();
    pane.remove();
  };
  pane.addEventListener('wheel', giveWay, { passive: false });
  document.body.append(pane);
  return pane;
}

/** For an element that goes by itself: nobody means yet what lay behind it. */
export function coverPlaceOf(element: Element): void {
  const pane = cover(element.getBoundingClientRect());
  setTimeout(() => pane.remove(), SEEN_MS);
}

let pressing = false;

/** Elements that are drawn while this holds were asked for by the user, and did not come by themselves. */
export const isPressing = (): boolean => pressing;

function notePressing(): void {
  if (pressing) return;
  pressing = true;
  setTimeout(() => {
    pressing = false;
  });
}

/** Another one says that a button does something else now. Numbers only count, and a switch stays one, whatever it says. */
const nameOf = (control: Element | null) =>
  control?.matches('button:not([aria-pressed])')
    ? (control.ariaLabel ?? control.textContent)?.replace(/\p{N}+/gu, '')
    : undefined;

interface Press {
  control: Element | null;
  name: ReturnType<typeof nameOf>;
  at: number;
  button: number;
  x: number;
  y: number;
}
let last: Press | undefined;
/** The press that is under way counts for nothing. */
let isVoid = false;
/** It has closed something. */
let hasClosed = false;

/** Whether what was pressed is still there, and still does the same. */
function stands({ control, name }: Pick<Press, 'control' | 'name'>, target: EventTarget | null): boolean {
  const now = controlAt(target);
  return now === control && nameOf(now) === name;
}

const isLate = ({ timeStamp, button, clientX, clientY, target }: PointerEvent): boolean =>
  last?.button === button &&
  timeStamp - last.at < SEEN_MS &&
  Math.hypot(clientX - last.x, clientY - last.y) <= SLIP &&
  !stands(last, target);

function drop(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}

function onPointerDown(event: PointerEvent): void {
  hasClosed = false;
  isVoid = event.isTrusted && (settles(event.target) || isLate(event));
  if (isVoid) {
    drop(event);
    return;
  }
  lastKey = undefined;
  const { target, timeStamp: at, button, clientX: x, clientY: y } = event;
  const control = controlAt(target);
  last = { control, name: nameOf(control), at, button, x, y };
  notePressing();
}

/** Events that follow from a press go the way of that. */
function onRest(event: MouseEvent): void {
  if (isVoid && event.isTrusted) drop(event);
}

function onClick(event: MouseEvent): void {
  // Without a pointer: by a key, a label or a screen reader.
  const isBare = event.detail === 0;
  const onGround = hasClosed && controlAt(event.target)?.matches(GROUNDS);
  if (event.isTrusted && (isBare ? settlesForKeys(event.target) : isVoid || onGround)) {
    drop(event);
    return;
  }
  notePressing();
  if (!isBare && last) guard(last);
}

/** Covers the place of a press as soon as something else stands there. */
function guard(press: Press): void {
  const { x, y, at } = press;
  let pane: HTMLElement | undefined;
  const look = (now: number) => {
    const isOver = press !== last || now - at > SEEN_MS;
    if (isOver) pane?.remove();
    else requestAnimationFrame(look);
    if (isOver || pane || stands(press, document.elementFromPoint(x, y))) return;
    pane = cover(new DOMRect(x - SLIP, y - SLIP, 2 * SLIP, 2 * SLIP));
  };
  requestAnimationFrame(look);
}

interface Key extends Pick<Press, 'control' | 'name' | 'at'> {
  key: string;
}
let lastKey: Key | undefined;

const isText = (target: EventTarget | null) =>
  target instanceof HTMLElement &&
  (target.isContentEditable || target.matches('input:not([type="checkbox"]), textarea'));

/** One that is held down presses once. Escape closes one thing after the other, each once the last has folded away. */
function isLateKey({ key, target, timeStamp, repeat }: KeyboardEvent): boolean {
  if (key === ' ' ? isText(target) : key === 'Enter' && target instanceof HTMLTextAreaElement) return false;
  if (repeat || key === 'Escape') return repeat;
  return lastKey?.key === key && timeStamp - lastKey.at < SEEN_MS && !stands(lastKey, target);
}

/** Text may come without keys, and the next Enter is meant for it. */
function onInput({ target }: Event): void {
  if (isText(target)) lastKey = undefined;
}

function onKeyDown(event: KeyboardEvent): void {
  const { key, target, timeStamp: at } = event;
  isVoid = false;
  const presses = ['Enter', ' ', 'Escape'].includes(key);
  if (event.isTrusted && presses && (settlesForKeys(target) || isLateKey(event))) {
    drop(event);
    return;
  }
  const control = controlAt(target);
  lastKey = { key, control, name: nameOf(control), at };
  notePressing();
}

/**
 * Closes something with a press anywhere but in it. The press still reaches what it was made on, unless that is the ground of
 * something beneath, which would close too. Returns the function that ends this.
 */
export function onPressBeside(isInside: (target: Node) => boolean, close: () => void): () => void {
  const press = (event: PointerEvent) => {
    // The right button is a step back, which closes the topmost thing by itself.
    if (event.button === 2 || isInside(event.target as Node)) return;
    hasClosed = true;
    close();
  };
  document.addEventListener('pointerdown', press, true);
  return () => document.removeEventListener('pointerdown', press, true);
}

// Before anybody else listens: components need not know of all this.
if (typeof document !== 'undefined') {
  document.addEventListener('pointerdown', onPointerDown, true);
  for (const type of ['mousedown', 'pointerup', 'mouseup', 'auxclick', 'dblclick', 'contextmenu'] as const) {
    document.addEventListener(type, onRest, true);
  }
  document.addEventListener('click', onClick, true);
  document.addEventListener('keydown', onKeyDown, true);
  document.addEventListener('input', onInput, true);
}
