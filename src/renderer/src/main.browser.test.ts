/*
 * Starts the page's entry module as different windows would, against a fake core, and checks what
 * each mode does and tells the core. `open` has to prepare the core, theme, root and address
 * before the import, because the module acts as soon as it is loaded.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { useTovrin } from './store/index';
import { coreWithTimer } from './testing/fakeTimer';

/** Opens the page anew as the window of this mode would. */
async function open(mode: string) {
  const core = coreWithTimer({ prefs: { get: () => ({ onboarded: true }) } });
  window.startup = { ...window.startup, theme: 'nord' };
  document.body.innerHTML = '<div id="root"></div>';
  history.replaceState(null, '', `?mode=${mode}`);
  // The query makes it a new module for the browser, which would otherwise not run it a second
  // time for another mode.
  await import(/* @vite-ignore */ `${new URL('./main.tsx', import.meta.url).pathname}?${mode}`);
  return core;
}

test('a hidden window has its theme and cannot be zoomed, draws nothing and says nothing', async () => {
  const core = await open('player');
  expect(document.documentElement.dataset.theme).toBe('nord');
  // `dispatchEvent` answers false once a handler has prevented the event, so true here means
  // blocked. Only cancelable events can show that.
  const blocked = [
    new WheelEvent('wheel', { ctrlKey: true, cancelable: true }),
    new WheelEvent('wheel', { cancelable: true }),
    new KeyboardEvent('keydown', { key: '0', metaKey: true, cancelable: true }),
    new KeyboardEvent('keydown', { key: '9', ctrlKey: true, cancelable: true }),
    new KeyboardEvent('keydown', { key: '+', cancelable: true }),
  ].map((event) => !window.dispatchEvent(event));
  expect(blocked).toEqual([true, false, true, false, false]);
  expect(document.getElementById('root')?.childElementCount).toBe(0);
  expect(core.calls).toEqual([]);
});

test('the main window tells how far it has come and speaks the language of the store', async () => {
  const core = await open('panel');
  // Waits for the last signal, so that the stages below are complete when they are compared in
  // order.
  await expect.poll(() => core.sent('pageStart.ready')).toHaveLength(1);
  await expect.element(page.getByRole('timer')).toBeVisible();
  expect(core.sent('pageStart.stage')).toEqual([['script'], ['mounted']]);
  useTovrin.setState({ lang: 'pt-BR' });
  expect(document.documentElement.lang).toBe('pt-BR');
});
