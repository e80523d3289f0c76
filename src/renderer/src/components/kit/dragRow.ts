import { clamp } from '../../../../shared/read';

/** A shorter way is a click. */
const BEGINS_AFTER = 4;
/** So near its edge the list scrolls, the faster the nearer. */
const SCROLL_ZONE = 48;

interface Drag {
  grip: HTMLElement;
  /** The row's neighbours and itself, from top to bottom. */
  rows: readonly HTMLElement[];
  from: number;
  /**
   * Where the row was let go; where it came from, if nothing came of it. The rows are shown as they should lie now, until
   * `release`.
   */
  onDrop: (to: number, release: () => void) => void;
}

/**
 * Lets a row follow the pointer while its neighbours make room. They are measured once and then moved by transform
 * alone, so that nothing is drawn anew or laid out, however long the list. Returns the function that breaks it off.
 */
export function dragRow({ pointerId, clientY }: PointerEvent, { grip, rows, from, onDrop }: Drag): () => void {
  const held = rows[from] as HTMLElement;
  const scroller = scrollerOf(held);
  const listening = new AbortController();
  const on = <Type extends keyof WindowEventMap>(type: Type, listener: (event: WindowEventMap[Type]) => void) =>
    window.addEventListener(type, listener, { capture: true, signal: listening.signal });

  let pointer = clientY;
  let move: (() => void) | undefined;
  let to = from;

  const begin = () => {
    const boxes = rows.map(({ offsetTop: top, offsetHeight: height }) => ({ top, height, middle: top + height / 2 }));
    const box = boxes[from] as (typeof boxes)[number];
    const [first, last] = [boxes[0] ?? box, boxes.at(-1) ?? box];
    const after = boxes[from + 1];
    const before = boxes[from - 1];
    const gap = after ? after.top - box.top - box.height : before ? box.top - before.top - before.height : 0;
    const view = scroller.getBoundingClientRect();
    const [viewTop, viewBottom] = [Math.max(0, view.top), Math.min(window.innerHeight, view.bottom)];
    /** Where the list stands: it is scrolled, and what is above it may fold away meanwhile. */
    const listTop = () => held.parentElement?.getBoundingClientRect().top ?? 0;
    const started = listTop();
    held.dataset.order = 'held';
    /** The place that the others have left free so far. */
    let free = from;
    const makeRoom = (at: number, aside: number) => {
      const row = rows[at] as HTMLElement;
      row.dataset.order = 'aside';
      row.style.transform = aside ? `translateY(${aside * (box.height + gap)}px)` : '';
    };

    move = () => {
      const past = Math.min(0, pointer - viewTop - SCROLL_ZONE) + Math.max(0, pointer - viewBottom + SCROLL_ZONE);
      if (past) scroller.scrollTop += clamp(past / 4, -SCROLL_ZONE / 4, SCROLL_ZONE / 4);
      const by = clamp(
        pointer - clientY + started - listTop(),
        first.top - box.top,
        last.top + last.height - box.top - box.height,
      );
      to = from;
      while ((boxes[to + 1]?.middle ?? Number.POSITIVE_INFINITY) < box.top + box.height + by) to++;
      while ((boxes[to - 1]?.middle ?? Number.NEGATIVE_INFINITY) > box.top + by) to--;
      held.style.transform = `translateY(${by}px)`;
      for (; free < to; free++) makeRoom(free < from ? free : free + 1, free < from ? 0 : -1);
      for (; free > to; free--) makeRoom(free > from ? free : free - 1, free > from ? 0 : 1);
    };
  };

  const release = () => {
    for (const row of rows) {
      row.style.transform = '';
      delete row.dataset.order;
    }
  };
  const end = (dropped: boolean) => {
    if (listening.signal.aborted) return;
    listening.abort();
    cancelAnimationFrame(frame);
    if (grip.hasPointerCapture(pointerId)) grip.releasePointerCapture(pointerId);
    onDrop(dropped ? to : from, release);
  };

  const follow = () => {
    if (!move && Math.abs(pointer - clientY) > BEGINS_AFTER) begin();
    move?.();
  };
  let frame = requestAnimationFrame(function again() {
    follow();
    frame = requestAnimationFrame(again);
  });
  grip.setPointerCapture(pointerId);
  on('pointermove', (event) => {
    if (event.pointerId === pointerId) pointer = event.clientY;
  });
  on('pointerup', (event) => {
    if (event.pointerId !== pointerId) return;
    pointer = event.clientY;
    follow();
    end(true);
  });
  on('pointercancel', () => end(false));
  on('blur', (event) => event.target === window && end(false));
  on('keydown', (event) => {
    if (event.key !== 'Escape' || !move) return;
    // It is meant for the drag, and for no dialog around it.
    event.preventDefault();
    end(false);
  });
  return () => end(false);
}

function scrollerOf(row: HTMLElement): Element {
  for (let at = row.parentElement; at; at = at.parentElement) {
    if (['auto', 'scroll'].includes(getComputedStyle(at).overflowY) && at.scrollHeight > at.clientHeight) return at;
  }
  return document.documentElement;
}
