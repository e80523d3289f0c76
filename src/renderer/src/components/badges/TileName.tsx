import { useLayoutEffect, useRef } from 'react';

/** A long name is smaller; the smallest size may break its words. */
const TILE_NAME_PX = [12, 11, 10] as const;

/** Three lines are as much as a tile has room for, but a name of that length is not set in the largest size. */
function fits(name: HTMLElement, px: number): boolean {
  const lines = Math.round(name.scrollHeight / (px + 3));
  // While it is measured, a name is as wide as its longest word. To the fraction of a pixel: one that is wider by less
  // would lose its last letter to a line of its own.
  const room = name.parentElement?.getBoundingClientRect().width ?? 0;
  return name.getBoundingClientRect().width <= room && (px < TILE_NAME_PX[0] || lines <= 2);
}

/** All names at once: measured one by one, each would have the whole page laid out anew. */
function fitNames(names: readonly HTMLElement[]): void {
  let open = names;
  for (const px of TILE_NAME_PX) {
    for (const name of open) {
      name.style.fontSize = `${px}px`;
      name.dataset.fit = 'measured';
    }
    const fitting = new Set(open.filter((name) => fits(name, px)));
    for (const name of fitting) name.dataset.fit = 'whole';
    open = open.filter((name) => !fitting.has(name));
  }
  for (const name of open) name.dataset.fit = 'broken';
}

let observer: ResizeObserver | undefined;

/** By itself: made where an element is at hand, it would hold the first one, and its page with it, for good. */
function refit(entries: ResizeObserverEntry[]): void {
  fitNames(entries.flatMap(({ target }) => (target.firstElementChild as HTMLElement | null) ?? []));
}

/** Fits the name in the element now, and whenever that changes its size. */
function keepFitting(box: Element): () => void {
  observer ??= new ResizeObserver(refit);
  const own = observer;
  own.observe(box);
  return () => own.unobserve(box);
}

/** The name of a badge in its tile, as large as it can be. */
export function TileName({ name }: { name: string }) {
  const box = useRef<HTMLSpanElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another name is measured anew.
  useLayoutEffect(() => (box.current ? keepFitting(box.current) : undefined), [name]);
  return (
    <span ref={box} className="tile-name">
      <span>{name}</span>
    </span>
  );
}
