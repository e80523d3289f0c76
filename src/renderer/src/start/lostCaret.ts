/**
 * A field that is left keeps its caret, and one that goes away leaves it in the page. The browser then looks for a place
 * to draw it, through the whole page and at every frame: a long list no longer scrolls smoothly.
 */
export function dropLostCaret(): void {
  document.addEventListener('focusout', ({ target }) => {
    const selection = document.getSelection();
    // While another program is in front, the field still has the focus.
    if (selection?.isCollapsed && document.activeElement !== target) selection.removeAllRanges();
  });
}
