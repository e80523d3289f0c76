import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { keepTimeStill, stopTime } from '../../../../../test/support/time';
import { type Tovrin, useTovrin } from '../../store/index';
import type { PageKey } from '../../store/places';
import { coreWithTimer } from '../../testing/fakeTimer';
import { aStep, aTask, aTimeOff, aView } from '../../testing/fixtures';
import { drawn } from '../../testing/later';
import { onlyScreens } from '../../testing/screens';
import { RightClickBack } from '../global/RightClickBack';
import { ModalShell } from '../kit/ModalShell';
import { PanelView } from './PanelView';
import { type PageProps, useWays } from './ways';

const button = (name: string | RegExp) => page.getByRole('button', { name });
const region = (name: string) => page.getByRole('region', { name, exact: true });

/** Leads to others. */
function TestPage({ name, ways = [], onClose }: Pick<PageProps, 'onClose'> & { name: string; ways?: PageKey[] }) {
  const { wayTo } = useWays();
  return (
    <ModalShell>
      <section aria-label={name}>
        <button type="button" onClick={onClose}>
          Leave {name}
        </button>
        {ways.map((way) => (
          <button key={way} type="button" onClick={() => wayTo(way)()}>
            {name} to {way}
          </button>
        ))}
      </section>
    </ModalShell>
  );
}

/**
 * Growth is the page that leads on to others, so one page can be laid over another without loading
 * the real ones.
 */
const SCREENS = onlyScreens({
  tabs: { focus: () => 'The timer', today: () => 'The list', tomorrow: () => 'The plan' },
  pages: {
    growth: (props) => <TestPage name="Growth" ways={['journey', 'history']} {...props} />,
    journey: (props) => <TestPage name="Journey" {...props} />,
    history: (props) => <TestPage name="History" {...props} />,
  },
});

async function open({ still = false, state = {} as Partial<Tovrin> } = {}) {
  const core = coreWithTimer();
  if (still) {
    const real = window.matchMedia.bind(window);
    // Only the question about reduced motion is answered here; the others go to the real function,
    // bound because it needs window as its `this`. The answer is an EventTarget, so code that
    // listens for changes does not fail.
    vi.spyOn(window, 'matchMedia').mockImplementation((query) =>
      query.includes('reduced-motion')
        ? (Object.assign(new EventTarget(), { matches: true }) as MediaQueryList)
        : real(query),
    );
  }
  // These values give the names that the tests look for: 85 minutes read "1h 25m focused", and
  // title 3 at rank 2 reads "Star II". The test's own state is spread last and wins over them.
  useTovrin.setState({
    progression: aView({ todayFocusMinutes: 85, title: 3, titleRank: 2, energy: 70 }),
    petName: 'Miso',
    ...state,
  });
  await render(
    <div className="fixed inset-0">
      <PanelView screens={SCREENS} />
      <RightClickBack />
    </div>,
  );
  return core;
}

/**
 * Reads a page's motion from the classes of its box. A box can carry several of them, and the last
 * in the class name counts. "gone" stands for a region that is not found, and also for a box with
 * none of these classes.
 */
const motion = (name: string) =>
  region(name)
    .query()
    ?.closest('.page')
    ?.className.match(/page-opens|page-closes|is-fading|is-below/g)
    ?.at(-1) ?? 'gone';

/** How both move so many milliseconds later. */
async function after(ms: number, growth: string, other: [name: string, motion: string]): Promise<void> {
  // The drawing comes first, so that timers started by the last click exist before the clock
  // moves. The two motions are polled as a pair, as React may still need a moment to show them.
  await drawn();
  vi.advanceTimersByTime(ms);
  await expect.poll(() => [motion('Growth'), motion(other[0])]).toEqual([growth, other[1]]);
}

test('a page slides over another, which then fades and goes; back leads the way that one came', async () => {
  stopTime();
  keepTimeStill();
  await open();
  await button(/1h 25m focused/).click();
  await button('Growth to journey').click();
  // The steps add up, since the stopped clock moves only here: Growth lies below at 0 ms, fades at
  // 240 and is gone by 1240, while Journey keeps its opening class throughout.
  await after(0, 'is-below', ['Journey', 'page-opens']);
  await after(240, 'is-fading', ['Journey', 'page-opens']);
  await after(1000, 'gone', ['Journey', 'page-opens']);

  // A right click is a step back. The two pages now change parts: Growth opens again, and Journey
  // is the one that lies below and then fades.
  await region('Journey').click({ button: 'right' });
  await after(0, 'page-opens', ['Journey', 'is-below']);
  await after(240, 'page-opens', ['Journey', 'is-fading']);
  await userEvent.keyboard('{Escape}');
  await button('Leave Growth').click();
  await after(160, 'gone', ['Journey', 'gone']);
  // From the header it leads back there, and the keyboard with it.
  await button(/Star II/).click();
  await button('Leave Journey').click();
  await after(160, 'gone', ['Journey', 'gone']);
  await expect.element(button(/Star II/)).toHaveFocus();
});

test('a page that is closing is gone as soon as another opens', async () => {
  stopTime();
  keepTimeStill();
  await open();
  await button(/focused/).click();
  await expect.element(region('Growth')).toBeVisible();
  // Both elements are looked up beforehand, so the two clicks follow each other with no wait
  // between them. Once Growth is closing, a fresh lookup might not find its second button.
  const [leave, onward] = ['Leave Growth', 'Growth to history'].map((name) => button(name).element() as HTMLElement);
  leave?.click();
  onward?.click();
  // No time passes here, so Growth must vanish at once and not after its 160 ms of sliding out.
  await after(0, 'gone', ['History', 'page-opens']);
  await button('Leave History').click();
  await after(160, 'gone', ['History', 'gone']);
});

test('under reduced motion pages are simply there, and gone', async () => {
  await open({ still: true });
  await button(/focused/).click();
  await button('Growth to journey').click();
  await expect.element(region('Journey')).toBeVisible();
  expect(motion('Growth')).toBe('gone');
  await button('Leave Journey').click();
  await expect.element(region('Growth')).toBeVisible();
  expect(motion('Journey')).toBe('gone');
  await button('Leave Growth').click();
  expect(motion('Growth')).toBe('gone');
});

/**
 * In seconds: 30 of 50 minutes are left, which the bar shows as 30:00.
 */
const FOCUS = { kind: 'focus', total: 3000, remaining: 1800, isRunning: true } as const;

test('away from the focus tab a bar follows the period, steers it, and leads back', async () => {
  const core = await open({
    state: { timer: FOCUS, tasks: [aTask('Essay', { chunks: [aStep('Draft')] })], activeId: 'Draft' },
  });
  const bar = region('Focusing');
  const height = () => document.documentElement.style.getPropertyValue('--focus-banner-h');
  expect(bar.query()).toBeNull();
  await page.getByRole('tab', { name: 'Today' }).click();
  await expect.element(bar).toHaveTextContent('Focusing30:00Essay › Draft');
  // The bar may still grow while its texts come.
  await vi.waitFor(() => expect(height()).toBe(`${(bar.element() as HTMLElement).offsetHeight}px`));
  await button('Pause').click();
  expect(core.sent('timer.pause')).toHaveLength(1);
  // Just past the end and paused: the bar has to stop at 0:00 and not show a negative time.
  useTovrin.setState({ timer: { ...FOCUS, remaining: -1, isRunning: false } });
  await expect.element(bar).toHaveTextContent('Focusing · Paused0:00');

  await button(/focused/).click();
  await button(/Paused/).click();
  await expect.element(page.getByText('The timer')).toBeVisible();
  // Going to the timer closes the page on top as well, and the height has to fall back to 0px, or
  // other layouts would still leave room for a bar.
  expect([motion('Growth'), bar.query(), height()]).toEqual(['gone', null, '0px']);
  // Who has come by the bar, which is gone, is not left nowhere.
  await expect.element(page.getByRole('tab', { name: 'Focus' })).toHaveFocus();
  // From everywhere else a request leads to a tab.
  useTovrin.getState().setNavTo('tomorrow');
  await expect.element(page.getByText('The plan')).toBeVisible();
  expect(useTovrin.getState().navTo).toBeNull();
});

const tabs = () =>
  page
    .getByRole('tab')
    .elements()
    .map((tab) => tab.textContent);

test('on a day off only tomorrow is planned, and minimalist mode leaves what the user wants to see', async () => {
  // The energy is told as of 30 minutes ago, 10 before the focus began, so the strip has to work
  // out today's 40 from 50 + 20 - 30.
  const startedAt = Date.now() - 20 * 60_000;
  const told = aView({ energy: 50, energyAt: startedAt - 10 * 60_000 });
  await open({ state: { timer: { ...FOCUS, startedAt }, progression: told } });
  // Ten minutes of rest before it gave 20 points, and 20 minutes of focus took 30.
  await expect.element(page.getByRole('img', { name: /^Energy 40%/ })).toBeVisible();
  await page.getByRole('tab', { name: 'Today' }).click();
  // Today stops being a tab while it is the open one, so the panel has to fall back to the timer.
  // There the whole header is missing, tabs and name alike.
  useTovrin.setState({ timeOff: aTimeOff({ timeOffDays: [aTimeOff().today] }) });
  await expect.element(page.getByText('The timer')).toBeVisible();
  expect([tabs(), button('Miso').query()]).toEqual([[], null]);
  useTovrin.getState().setNavTo('tomorrow');
  await expect.element(page.getByText('Miso')).toBeVisible();
  // Tomorrow brings the header back with its name, but without Today among the tabs and without
  // the day's figures.
  expect([tabs(), button(/focused/).query()]).toEqual([['Focus', 'Tomorrow'], null]);

  useTovrin.setState({ timeOff: aTimeOff() });
  await button(/^Minimalist/).click();
  await expect.element(page.getByText('Miso')).not.toBeInTheDocument();
  expect(tabs()).toEqual(['Focus', 'Today', 'Tomorrow']);
  const { minimalistShow } = useTovrin.getState();
  // With the switcher hidden the user could not get away from Tomorrow, so the panel returns to
  // the timer.
  useTovrin.setState({ minimalistShow: { ...minimalistShow, tabs: false } });
  await expect.element(page.getByText('The timer')).toBeVisible();
  expect(tabs()).toEqual([]);
});
