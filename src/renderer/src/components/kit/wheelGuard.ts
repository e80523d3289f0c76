const SCROLLS = ['auto', 'scroll', 'overlay'];

function scrollerOf(target: EventTarget | null, layer: Element): Element | null {
  for (let at = target instanceof Element ? target : null; at; at = at.parentElement) {
    if (SCROLLS.includes(getComputedStyle(at).overflowY) && at.scrollHeight > at.clientHeight) return at;
    if (at === layer) return null;
  }
  return null;
}

/** Keeps the page behind the layer from scrolling when nothing in the layer can. */
export function guardWheel(layer: HTMLElement): () => void {
  const guard = (event: WheelEvent) => {
    if (event.ctrlKey || !event.deltaY) return;
    const scroller = scrollerOf(event.target, layer);
    const moves =
      scroller &&
      (event.deltaY > 0
        ? Math.ceil(scroller.scrollTop) < scroller.scrollHeight - scroller.clientHeight
        : Math.floor(scroller.scrollTop) > 0);
    if (!moves) event.preventDefault();
  };
  layer.addEventListener('wheel', guard, { passive: false });
  return () => layer.removeEventListener('wheel', guard);
}
