import type { MenuCall } from './messages';

/** Tells the host of each right click that the page leaves alone, and of the press that closes the menu again. */
export function watchRightClicks(): void {
  const address = new URL('menu', location.href);
  let open = false;
  let told = Promise.resolve();
  const tell = (call: MenuCall) => {
    open = call !== null;
    // One after the other: the press that closes a menu often opens the next.
    told = told
      .then(() => fetch(address, { method: 'POST', body: JSON.stringify(call) }))
      .then(
        () => {},
        () => {},
      );
  };
  for (const type of ['pointerdown', 'keydown'] as const) addEventListener(type, () => open && tell(null), true);

  const last = (event: Event) => {
    if (event.defaultPrevented) return;
    event.preventDefault();
    const can = (command: string) => document.queryCommandEnabled(command);
    tell({ cut: can('cut'), copy: can('copy'), paste: can('insertText') });
  };
  // Added only now, it hears of the click after all listeners of the page.
  addEventListener('contextmenu', () => addEventListener('contextmenu', last, { once: true }), true);
}
