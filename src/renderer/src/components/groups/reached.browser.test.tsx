/*
 * Checks the figures behind the charts by themselves, then renders the hall of badges, the charts
 * and the dialog of a week against a faked service. Tests hand `serve` the answers they need, some
 * with a list that runs out, so that the first request fails and a press of "Try again" gets
 * through. The scope is changed before each test, because the store and the weeks already read are
 * shared between them.
 */
import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { catalog } from '../../../../i18n/en';
import { translator } from '../../../../i18n/translate';
import { useTovrin } from '../../store/index';
import { beginScopeChange } from '../../sync/scope';
import { type Answers, fakeCore } from '../../testing/fakeCore';
import { byHour, heatDays, overTime, readFigures } from './charts/figures';
import { GroupCharts } from './charts/GroupCharts';
import { GroupHall } from './hall/GroupHall';
import { hallFromOldAchievements } from './hall/older';
import { WeekDialog } from './hall/WeekDialog';

const t = translator('en', catalog);
const named = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * The status stands in the message, and the tests below depend on it: 500 can be tried again, 404
 * leads to the older achievements, 403 means no access.
 */
const refusal = (status: number) => new Error(`HTTP${status}::No.`);

beforeEach(() => {
  // Nothing is left of the user before.
  beginScopeChange()();
  // A fixed language and time zone keep labels and dates the same on every machine; streamer mode
  // is reset because a test below turns it on.
  useTovrin.setState({ lang: 'en', tz: 'UTC', streamerMode: false });
});

/**
 * Notifications get an empty list, so that only the answers about groups differ between tests.
 */
const serve = (groups: Answers['groups']) =>
  fakeCore({ groups, notifications: { list: () => ({ notifications: [] }) } });

test('focus by weeks from Monday, by months and by the years that have any', () => {
  // 23 February 2025 is a Sunday, so its 1 minute belongs to the week of the 17th; the 20 and 30
  // that follow make 50 in the week of the 24th.
  const daily = { '2023-05-01': 10, '2025-02-23': 1, '2025-02-24': 20, '2025-03-02': 30, '2025-03-03': 40 };
  const bars = (span: 'week' | 'month' | 'year') =>
    overTime(daily, span, '2025-03-09', 'en').map(({ label, value }) => `${label} ${value}`);
  expect(bars('week').slice(-3)).toEqual(['2/17 1', '2/24 50', '3/3 40']);
  // Weeks without focus have bars too, unlike years: 2024 is left out below.
  expect(bars('week')).toHaveLength(8);
  expect(bars('month').slice(-2)).toEqual(['Feb 21', 'Mar 70']);
  expect(bars('year')).toEqual(['2023 10', '2025 91']);
});

test('an hour counts for the days with focus; a month begins at its weekday', () => {
  // 120 minutes at nine o'clock over two days with focus are 60; the third day has 0 minutes and
  // does not count.
  const hourly = Array.from({ length: 24 }, (_, hour) => (hour === 9 ? 120 : 0));
  expect(
    byHour(readFigures({ hourly, daily: { '2025-03-01': 60, '2025-03-02': 60, '2025-03-03': 0 } }))[9]?.value,
  ).toBe(60);
  expect(byHour(readFigures({}))).toHaveLength(24);
  // It began on a Saturday.
  const month = heatDays('month', '2025-03-09');
  // A Saturday comes six days after a Sunday, hence six skips. The month has its 31 dates although
  // the day asked for is the 9th.
  expect([month.skips, month.dates[0], month.dates.length]).toEqual([6, '2025-03-01', 31]);
  // 371 days are 53 whole weeks, from a Monday to the Sunday asked for.
  const year = heatDays('year', '2025-03-09').dates;
  expect([year.length, year[0], year.at(-1)]).toEqual([371, '2024-03-04', '2025-03-09']);
});

/**
 * The last one has no `earned` and an id that the catalogue does not name.
 */
const OLD = {
  achievements: [
    { id: 'allHands', category: 'streak', unit: 'percent', current: 0.456, target: 1, earned: false },
    { id: 'warmingUp', category: 'focus', unit: 'hoursPerMember', current: 3.27, target: 5, earned: true },
    { id: 'retiredLongAgo', category: 'focus', unit: 'days', current: 2, target: 3 },
  ],
};

test('older achievements fill a hall with their own sections; a calm group does not measure its members', () => {
  const told = (chill: boolean) =>
    hallFromOldAchievements(OLD, { chill, t }).badges.map(
      ({ category, current, target, state, name }) => `${category} ${current}/${target} ${state} ${name}`,
    );
  // Figures are cut, not rounded up: 0.456 becomes 45 of 100 and 3.27 becomes 3.2. Without a title
  // the id serves as the name.
  expect(told(false)).toEqual([
    `old-general 45/100 locked ${t('groups.ach.allHands.title')}`,
    `old-focus 3.2/5 earned ${t('groups.ach.warmingUp.title')}`,
    'old-focus 2/3 locked retiredLongAgo',
  ]);
  // `allHands` drops out in a calm group, and its section goes with it.
  expect(told(true)).toHaveLength(2);
  expect(hallFromOldAchievements(OLD, { chill: true, t }).categories.map(({ id }) => id)).toEqual(['old-focus']);
});

const BADGE = {
  id: 'firstFocus',
  category: 'focus',
  unit: 'bool',
  target: 1,
  current: 1,
  progress: 1,
  state: 'earned',
};
const HALL = {
  categories: [{ id: 'focus' }, { id: 'skies' }],
  badges: [BADGE, { ...BADGE, id: 'warmingUp', state: '' }],
};

test('whoever is led to a badge finds it open, and goes on from its card', async () => {
  serve({ hall: () => HALL });
  let arrived = 0;
  const led = { id: 'warmingUp', open: true };
  await render(<GroupHall id={1} mode="chill" led={led} onLed={() => (arrived += 1)} />);
  const name = t('groups.ach.warmingUp.title');
  const dialog = page.getByRole('dialog', { name });
  await expect.element(dialog).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(dialog).not.toBeInTheDocument();
  // After Escape the focus is back on the button of the badge, where somebody at the keyboard can
  // go on.
  await expect.element(named(name)).toHaveFocus();
  expect(arrived).toBe(1);
  await expect.element(page.getByText('1 / 2')).toBeVisible();
});

test('where the service has no hall its older badges stand, and have no more to tell; what fails is asked again', async () => {
  // The first request gets the 500 and later ones get 404, which is when the older achievements
  // are read.
  const refusals = [refusal(500)];
  serve({
    hall() {
      throw refusals.shift() ?? refusal(404);
    },
    achievements: () => OLD,
  });
  await render(<GroupHall id={1} mode="hardcore" />);
  await named('Try again').click();
  await expect.element(page.getByText(t('groups.ach.warmingUp.title'))).toBeVisible();
  await expect.element(named(t('groups.ach.warmingUp.title'))).not.toBeInTheDocument();
});

test('charts name nobody on air, and in a calm group nobody at all', async () => {
  // At first a network's log-in page answers in the service's place, which is no group without focus.
  const nothing = [{}];
  serve({
    charts() {
      const first = nothing.shift();
      if (first) return first;
      return {
        contributions: [
          { name: 'Ada', minutes: 90 },
          { name: 'Ben', minutes: 0 },
        ],
        allStreak: { current: 3 },
      };
    },
  });
  const screen = await render(<GroupCharts id={1} mode="hardcore" />);
  await named('Try again').click();
  await expect.element(page.getByText('Ada')).toBeVisible();
  // Ben has 0 minutes and is not named in the chart.
  expect(screen.container.textContent).not.toContain('Ben');
  useTovrin.setState({ streamerMode: true });
  await expect.element(page.getByText('Ada')).not.toBeInTheDocument();
  // The markup is searched and not just the text, since a label or another attribute could still
  // carry the name.
  expect(screen.container.innerHTML).not.toContain('Ada');
  await screen.rerender(<GroupCharts id={1} mode="chill" />);
  await expect.element(page.getByText(t('groups.charts.contributions'))).not.toBeInTheDocument();
  await expect.element(page.getByText(t('groups.charts.teamStreak'))).not.toBeInTheDocument();
});

test('a week is asked for once; only who may not see it is told so', async () => {
  const refusals = [refusal(500)];
  const core = serve({
    weeklySummary(_id, week) {
      if (week === 'gone') throw refusal(403);
      const first = refusals.shift();
      if (first) throw first;
      return { totalMinutes: 150, goalWeeklyMinutes: 300, daily: [{ date: '2026-03-02', minutes: 150 }], badges: [] };
    },
  });
  // A new key mounts the dialog afresh, so an answer that is there again cannot come from the
  // state of the dialog before.
  const shown = (key: number, week: string) => (
    <WeekDialog key={key} groupId={1} group="Owls" week={week} onOpenGroup={() => {}} onClose={() => {}} />
  );
  const screen = await render(shown(1, '2026-03-02'));
  await named('Try again').click();
  await expect.element(page.getByText('2h 30m / 5h')).toBeVisible();
  await screen.rerender(shown(2, '2026-03-02'));
  await expect.element(page.getByText('2h 30m / 5h')).toBeVisible();
  // The refused request and its repetition; the second dialog sent none.
  expect(core.sent('groups.weeklySummary')).toHaveLength(2);
  await screen.rerender(shown(3, 'gone'));
  await expect.element(page.getByText(t('weekly.noAccess'))).toBeVisible();
  // The next user is asked for anew.
  beginScopeChange()();
  await screen.rerender(shown(4, '2026-03-02'));
  await expect.element(page.getByText('2h 30m / 5h')).toBeVisible();
  // Two from before, one for the week without access and one after the change of scope.
  expect(core.sent('groups.weeklySummary')).toHaveLength(4);
});
