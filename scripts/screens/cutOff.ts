/**
 * Runs in the page: the labels that a user cannot read whole. Each is told with the classes of what holds it. A field that
 * is typed into and a list that scrolls hide nothing for good, and names that people choose may be of any length.
 */
export function cutOff(): string[] {
  const faults = new Set<string>();
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  for (let node = texts.nextNode(); node; node = texts.nextNode()) {
    const holder = node.parentElement;
    const said = node.nodeValue?.trim();
    if (!said || !holder?.checkVisibility({ opacityProperty: true, visibilityProperty: true })) continue;
    if (holder.closest('[inert], [aria-hidden="true"], script, style, textarea, .sr-only, .mate-name')) continue;
    const range = document.createRange();
    range.selectNodeContents(node);
    const { left, right, top, bottom, width, height } = range.getBoundingClientRect();
    if (width < 1 || height < 1) continue;

    const tell = (what: string) =>
      faults.add(`${what}: "${said}" in .${[...holder.classList].join('.') || holder.localName}`);
    /** Ways in which the user can get at what is hidden: by scrolling, which also brings a header back that has tucked itself away. */
    let [across, along] = [false, Boolean(holder.closest('.page-pinned'))];
    for (let box: Element | null = holder; box && box !== document.body; box = box.parentElement) {
      const { overflowX, overflowY, position } = getComputedStyle(box);
      const edge = box.getBoundingClientRect();
      across ||= /auto|scroll/.test(overflowX);
      along ||= /auto|scroll/.test(overflowY);
      const atSide = !across && overflowX !== 'visible' && (right > edge.right + 1 || left < edge.left - 1);
      const below = !along && overflowY !== 'visible' && (bottom > edge.bottom + 3 || top < edge.top - 3);
      if (atSide || below) {
        tell(atSide ? 'cut off at the side' : 'cut off above or below');
        break;
      }
      if (position === 'fixed') break;
    }
    if (right > innerWidth + 1 || left < -1) tell('beyond the window');
  }
  return [...faults];
}
