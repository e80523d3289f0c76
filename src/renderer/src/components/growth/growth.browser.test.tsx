/*
 * Checks the streak meter as plain functions, and the growth page, the level card and the radar in
 * a real browser. The component tests put their state straight into the shared store, and those
 * with pictures first install a fake core that answers for them. That core also records what was
 * asked of it, which shows whether a scene or its preview was loaded.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { JourneyTier } from '../../../../shared/media/scenes';
import type { TimerSnapshot } from '../../../../shared/timer';
import { useTovrin } from '../../store/index';
import { fakeCore } from '../../testing/fakeCore';
import { aView } from '../../testing/fixtures';
import { NO_WAYS, WaysContext } from '../panel/ways';
import { GrowthView } from './GrowthView';
import { LevelCard } from './LevelCard';
import { Spider } from './Spider';
import { liveMeterSeconds, streakMeterState } from './streakMeter';

/**
 * Two thirds of the need: 600 of 900 seconds, with 300 missing. The cases below change one side of
 * it at a time.
 */
const today = { focusSeconds: 600, needSeconds: 900, met: false, resting: false };

// A case names only the fields that matter to it, since toMatchObject ignores the others. In the
// second, 600 + 300 just reaches 900. In the last, a need of 0 is raised to 1, so one second
// remains.
test.each([
  { name: 'what is missing', today, state: { caption: 'need', fill: 2 / 3, remainingSeconds: 300 } },
  { name: 'a running focus that is enough', today, live: 300, state: { caption: 'met' } },
  { name: 'a rest day', today: { ...today, resting: true }, state: { caption: 'rest', fill: 1 } },
  { name: 'work on a rest day', today: { ...today, resting: true }, working: true, state: { caption: 'need' } },
  { name: 'a day that counts without its minutes', today: { ...today, met: true }, state: { caption: 'met' } },
  { name: 'no need at all', today: { ...today, focusSeconds: 0, needSeconds: 0 }, state: { remainingSeconds: 1 } },
])('the streak of today shows $name', ({ today, working = false, live, state }) => {
  expect(streakMeterState(today, working, live)).toMatchObject(state);
});

test('a focus that has ended counts once: held until the view has it, then not again', () => {
  const before = aView();
  const startedAt = Date.now() - 600_000;
  const timer = { kind: 'focus', isRunning: true, total: 1500, remaining: 900, startedAt } as TimerSnapshot;
  const state = { timer, progression: before, meterHold: null, meterSessionEnded: null, tz: '' };
  // One fixed moment for all the calls, so that the results can be compared exactly.
  const now = startedAt + 600_000;
  const running = liveMeterSeconds(state, now);
  // Were this 0, the held seconds could not be told from the 0 that is expected at the end.
  expect(running).toBeGreaterThan(0);
  // The hold is tied to the view by identity. While that very object is in place the held seconds
  // count; a copy with equal content ends the hold, and the ended session then gives 0.
  const ended = { ...state, meterHold: { seconds: running, view: before }, meterSessionEnded: startedAt };
  expect(liveMeterSeconds(ended, now)).toBe(running);
  // An equal view is a newer one.
  expect(liveMeterSeconds({ ...ended, progression: { ...before } }, now)).toBe(0);
});

/**
 * A tier with a single element at sublevel 10, so a card has something to show just when the next
 * level is the tenth of the tier.
 */
const world = (tier: number): JourneyTier => ({
  tier,
  image: { url: `/backgrounds/${tier}/image`, version: '1', previewVersion: '1' },
  elements: [
    {
      id: tier,
      x: 0,
      y: 0,
      scale: 0.1,
      z: 0,
      opacity: 1,
      sublevel: 10,
      slot: 0,
      asset: { version: '1' },
      facePoint: { x: 0, y: 0 },
      visibleDesktop: true,
    },
  ],
});

/**
 * A picture within its own URL, which loads without any server.
 */
const DOT = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><circle r="9"/></svg>')}`;

/**
 * Answers for the pictures but fails for the journey itself, so the tiers come from what a test
 * puts in the store. The core is returned for its record of calls.
 */
const withPictures = () =>
  fakeCore({
    backgrounds: {
      journeyScene: () => DOT,
      preview: () => DOT,
      element: () => DOT,
      journey: () => ({ ok: false, status: 0 }),
    },
  });

test('the page tells what the days have made, and leads to the journey and to time off', async () => {
  withPictures();
  const opened: string[] = [];
  // Opening a page only notes its name, in the order of the clicks.
  const ways = { ...NO_WAYS, wayTo: (page: string) => () => void opened.push(page) };
  useTovrin.setState({ growthTourSeen: true });
  await render(
    <WaysContext value={ways}>
      <GrowthView onClose={() => {}} />
    </WaysContext>,
  );
  await expect.element(page.getByRole('heading', { name: 'Growth' })).toBeVisible();
  // Without a progression the page stands, but has no level card. The card comes once the view is
  // set while the page is open.
  expect(document.querySelector('.level-card')).toBeNull();

  // The numbers reach the page rounded or combined: 1152.4 of 1800 XP leaves 647.6 and reads 648,
  // 10 completions with 4 subtasks read 6 / 4, and an energy of 34.6 reads 35%.
  const view = aView({
    overallLevel: 115,
    title: 11,
    titleRank: 15,
    overallIntoLevel: 1152.4,
    overallSpan: 1800,
    totalCompletions: 10,
    totalSubtasks: 4,
    streak: 1,
    energy: 34.6,
    energyIdlePerMin: 0,
    streakFreeze: { available: 1, max: 2, bankSeconds: 60, nextThreshold: 7260, progressPct: 40 },
  });
  useTovrin.setState({ progression: view });
  // The name of the button is put together from the texts inside it, so this also checks their
  // order.
  const journey = page.getByRole('button', {
    name: 'Level 115 - Eternal 15 No more Journey elements to earn 1,152 XP 648 XP to next',
  });
  await expect.element(journey).toHaveAccessibleDescription('Journey');
  for (const text of ['6 / 4', '1 day', '1/2', '2h 0m to fill next freeze', '35%'])
    await expect.element(page.getByText(text, { exact: true })).toBeVisible();
  expect(document.body.textContent).not.toContain('a break would help');

  await journey.click();
  await page.getByRole('button', { name: 'time off' }).click();
  expect(opened).toEqual(['journey', 'timeoff']);
});

test('the level card shows what the next level brings, and of a world ahead of the user only its preview', async () => {
  const core = withPictures();
  // Level 25 lies in tier 3, below the tier 6 of the card, so that world is still ahead of the
  // user.
  useTovrin.setState({ journeyTiers: [world(11), world(6)], progression: aView({ overallLevel: 25 }) });
  const card = { into: 1, onOpenJourney() {} };
  // The next level is 60, the tenth of tier 6, where the element of the fake world waits. No xp is
  // given, which is why no XP may show.
  const { rerender, container } = await render(<LevelCard level={59} title={6} rank={9} span={2} {...card} />);
  // Waits for the picture first, so that the calls checked next have had their time to happen.
  await expect.poll(() => container.querySelectorAll('.element-art').length).toBe(1);
  expect(core.sent('backgrounds.preview')).toEqual([[6, '1']]);
  expect(core.sent('backgrounds.journeyScene')).toEqual([]);
  expect(container.textContent).not.toContain('XP');
  // Past the end of the ladder, and with a span of 0, which the card raises to 1.
  await rerender(<LevelCard level={110} title={11} rank={10} span={0} {...card} />);
  await expect.element(page.getByText('No more Journey elements to earn')).toBeVisible();
  expect(container.querySelector('.element-art')).toBeNull();
});

test('the radar keeps its values in its rings, and tells them to the keyboard', async () => {
  const axes = [12, -3, 5].map((value, at) => ({ label: `Axis ${at}`, value }));
  // Of three axes at a size of 200, 12 is cut to 10 and lies 62 above the middle, 5 lies 31 out at
  // 240 degrees, and the overlay's 1 lies 6.2 up, at 93.8.
  await render(<Spider axes={axes} label="Chart" max={10} overlay={[{ value: 1 }]} valueLabel={(n) => `Lv ${n}`} />);
  const shapes = [...document.querySelectorAll('.spider > polygon')].map((shape) => shape.getAttribute('points'));
  // The overlay lies beneath. Twelve of ten reaches the ring; less than nothing is the middle.
  expect(shapes).toEqual(['100,93.8', '100,38 100,100 73.15,115.5']);
  await userEvent.tab();
  // From axis 0 to the left wraps to axis 2, and to the right wraps back, so both ends of the
  // circle are crossed.
  await userEvent.keyboard('{ArrowLeft}{ArrowRight}');
  // The label tells 12 although the drawing stops at 10.
  await expect.element(page.getByRole('img', { name: 'Axis 0: Lv 12, Lv 1' })).toHaveFocus();
  await expect.poll(() => document.querySelector('.spider-card')?.textContent).toBe('Axis 0Lv 12Lv 1');
});
