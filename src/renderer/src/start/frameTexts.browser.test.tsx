import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { catalog } from '../../../i18n/en/index';
import { loadTexts } from '../../../i18n/load';
import { App } from '../components/App';
import { useTovrin } from '../store/index';
import { coreWithTimer } from '../testing/fakeTimer';
import { aTask } from '../testing/fixtures';

const keys = new Set(Object.keys(catalog).map((entry) => entry.replace(/#.*/, '')));

/** The keys that stand on the page, or are read out, where a text should. */
function bareKeys(): string[] {
  const said = [...document.querySelectorAll('body *')].flatMap((element) => [
    ...[...element.childNodes].map((node) => (node instanceof Text ? node.data : '')),
    ...['aria-label', 'aria-description', 'title', 'placeholder', 'alt'].map(
      (name) => element.getAttribute(name) ?? '',
    ),
  ]);
  return [...new Set(said.flatMap((text) => text.split(/\s+/)).filter((word) => keys.has(word)))];
}

const running = { kind: 'focus', remaining: 600, total: 1500, isRunning: true } as const;

test.each(
  ['panel', 'companion'].flatMap((mode) => [
    { mode, what: 'nothing', state: undefined },
    { mode, what: 'a focus', state: running },
    { mode, what: 'a focus that rests', state: { ...running, isRunning: false } },
    { mode, what: 'a break', state: { ...running, kind: 'break' as const } },
  ]),
)('the first frame of the $mode has all its texts during $what', async ({ mode, state }) => {
  history.replaceState(null, '', `?mode=${mode}`);
  // All other texts stay away.
  useTovrin.setState({ t: (await loadTexts('en')).t, speak: async () => undefined });
  coreWithTimer({}, { state, list: { tasks: [aTask('Essay')], activeId: 'Essay' } });
  await render(<App />);
  await vi.waitFor(() => expect(useTovrin.getState().hydrated).toBe(true));
  expect(document.querySelector('.blob')).not.toBeNull();
  expect(bareKeys()).toEqual([]);
});
