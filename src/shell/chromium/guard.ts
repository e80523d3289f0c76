/** Keeps a document in its window and the browser's own doings away from the user. */
export function guard(inspector: boolean): void {
  navigation.addEventListener('navigate', (event) => {
    if (event.destination.sameDocument || event.downloadRequest !== null) return;
    const to = new URL(event.destination.url);
    if (to.origin !== location.origin || to.pathname !== location.pathname) event.preventDefault();
  });

  // Lets the core decide about every close.
  addEventListener('beforeunload', (event) => event.preventDefault());

  addEventListener('keydown', (event) => isBrowserKey(event, inspector) && event.preventDefault(), true);
  addEventListener('wheel', (event) => event.ctrlKey && event.preventDefault(), { capture: true, passive: false });

  // A file that is dropped where nothing wants it would replace the page.
  for (const type of ['dragover', 'drop'] as const) {
    addEventListener(type, (event) => event.dataTransfer?.types.includes('Files') && event.preventDefault());
  }
}

/** With Ctrl: editing text, and closing the window. */
const ALLOWED = ['KeyA', 'KeyC', 'KeyV', 'KeyX', 'KeyY', 'KeyZ', 'Shift+KeyV', 'Shift+KeyZ', 'KeyW'];
const INSPECTOR = ['F5', 'F12', 'KeyR', 'Shift+KeyC', 'Shift+KeyI', 'Shift+KeyJ'];

/** Keys with which a browser opens windows, lists and pages of its own. The page still hears them. */
function isBrowserKey({ code, ctrlKey, metaKey, shiftKey, altKey }: KeyboardEvent, inspector: boolean): boolean {
  const press = shiftKey ? `Shift+${code}` : code;
  if (inspector && INSPECTOR.includes(press)) return false;
  if (/^F\d+$/.test(code)) return true;
  if (ctrlKey || metaKey) return /^(Key|Digit|Numpad|Minus|Equal|Tab|Page)/.test(code) && !ALLOWED.includes(press);
  return altKey && /^(Arrow(Left|Right)|Home)$/.test(code);
}
