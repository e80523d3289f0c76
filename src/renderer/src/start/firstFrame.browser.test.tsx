import { flushSync } from 'react-dom';
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { catalog } from '../../../i18n/en/index';
import { loadTexts } from '../../../i18n/load';
import { type Day, today } from '../../../shared/days';
import type { TimerSnapshot } from '../../../shared/timer';
import { App } from '../components/App';
import { onDemand } from '../components/onDemand';
import { type Tovrin, useTovrin } from '../store/index';
import { coreWithTimer } from '../testing/fakeTimer';
import { anAccount, aTask, aTimeOff } from '../testing/fixtures';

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

const still = '*, *::before, *::after { animation: none !important; transition: none !important }';

/** What looks otherwise without the styles that come after the first frame. */
function unstyled(): string[] {
  const later = document.querySelector<HTMLStyleElement>('style[data-vite-dev-id$="/screens.css"]')?.sheet;
  if (!later) throw new Error('The later styles are not there');
  const rest = document.head.appendChild(Object.assign(document.createElement('style'), { textContent: still }));
  const all = [...document.querySelectorAll('body *')].filter((element) => element.checkVisibility());
  const looks = () =>
    all.map((element) =>
      [null, '::before', '::after'].map((part) => {
        const style = getComputedStyle(element, part);
        // A name that nothing uses is not seen.
        const names = [...style].filter((name) => !name.startsWith('--'));
        return names.map((name) => style.getPropertyValue(name)).join();
      }),
    );
  const whole = looks();
  later.disabled = true;
  const first = looks();
  later.disabled = false;
  rest.remove();
  return all.filter((_, at) => `${first[at]}` !== `${whole[at]}`).map((element) => element.outerHTML.slice(0, 80));
}

const running: TimerSnapshot = { kind: 'focus', remaining: 600, total: 1500, isRunning: true };
const onAir: Partial<Tovrin> = {
  streamerMode: true,
  syncOn: true,
  account: anAccount({ signedIn: true, offline: true }),
  activeDevice: { currentTokenId: 1, activeTokenId: 2 },
};

interface Case {
  what: string;
  state?: TimerSnapshot;
  off?: Day[];
  more?: Partial<Tovrin>;
}
const CASES: Case[] = [
  { what: 'nothing' },
  { what: 'a focus', state: running },
  { what: 'a focus that rests', state: { ...running, isRunning: false } },
  { what: 'a break', state: { ...running, kind: 'break' } },
  { what: 'a day off', off: [today()] },
  { what: 'a stream, with another device active', more: onAir },
];

test.each(['panel', 'companion'].flatMap((mode) => CASES.map((one) => ({ mode, ...one }))))(
  'the first frame of the $mode has all its texts and styles during $what',
  async ({ mode, state, off = [], more }) => {
    history.replaceState(null, '', `?mode=${mode}`);
    // All other texts stay away.
    useTovrin.setState({ t: (await loadTexts('en')).t, speak: async () => undefined });
    const answers = { timeOff: { get: () => aTimeOff({ today: today(), timeOffDays: off }) } };
    const core = coreWithTimer(answers, { state, list: { tasks: [aTask('Essay')], activeId: 'Essay' } });
    await render(<App />);
    await vi.waitFor(() =>
      expect(useTovrin.getState()).toMatchObject({ hydrated: true, timeOff: { timeOffDays: off } }),
    );
    if (more) flushSync(() => useTovrin.setState(more));
    expect(document.querySelector('.blob')).not.toBeNull();
    expect(bareKeys()).toEqual([]);
    expect(unstyled()).toEqual([]);
    // An alarm would ring with the keys of its texts.
    expect(core.sent('scheduledNotifier.set')).toEqual([]);
  },
);

test('a screen that is opened at once waits for its texts', async () => {
  const { t, all } = await loadTexts('en');
  useTovrin.setState({ t });
  const there: string[] = [];
  const opened = onDemand(async () => () => null)
    .load()
    .then(() => there.push('screen'));
  // All else that it waits for.
  await import('../styles/screens.css');
  await new Promise((resolve) => setTimeout(resolve));
  there.push('texts');
  useTovrin.setState({ t: await all() });
  await opened;
  expect(there).toEqual(['texts', 'screen']);
});
