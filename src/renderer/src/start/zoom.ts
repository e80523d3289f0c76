const ZOOM_KEYS = ['+', '-', '=', '0'];

/** The page keeps its size: wheel and keys do not zoom it. */
export function blockZoom(): void {
  window.addEventListener('wheel', (event) => event.ctrlKey && event.preventDefault(), { passive: false });
  window.addEventListener('keydown', (event) => {
    if ((event.ctrlKey || event.metaKey) && ZOOM_KEYS.includes(event.key)) event.preventDefault();
  });
}
