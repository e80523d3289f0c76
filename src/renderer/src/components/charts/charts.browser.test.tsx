import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { addDays, today as todayIn } from '../../../../shared/days';
import type { ChartedProgression } from '../../../../shared/progression/view';
import { forgetSummary, readCachedSummary, writeCachedSummary } from '../../store/dailyRead';
import { useTovrin } from '../../store/index';
import { beginScopeChange } from '../../sync/scope';
import { type Answers, fakeCore } from '../../testing/fakeCore';
import { anAccount, aTimeOff, aView } from '../../testing/fixtures';
import { muchLater } from '../../testing/later';
import { ChartsView } from './ChartsView';

const today = todayIn('UTC');
const NOTHING: ChartedProgression = {
  ...{ restDays: {}, leaves: [], days: {}, hourly: {}, nudgeDays: {} },
  ...{ totalFocusSeconds: 0, activityMinutes: 0, socialMinutes: 0 },
};
const aDay = (minutes: number) => ({ focusSeconds: minutes * 60, breakSeconds: 0 });

/** The page of a user in UTC, whose progression is as `raw` says at that moment. */
async function open(raw: () => ChartedProgression, answers: Answers = {}) {
  const { tasks, tags, projects } = useTovrin.getInitialState();
  useTovrin.setState({ tz: 'UTC', currentDay: today, syncOn: false, progression: aView(), tasks, tags, projects });
  fakeCore({
    progression: { getCharted: raw },
    timeOff: { get: () => aTimeOff({ timeOffDays: [addDays(today, -1)] }) },
    tags: { report: () => [] },
    projects: { report: () => [] },
    ...answers,
    ai: {
      getStatus: () => ({ mode: 'hosted' }) as never,
      dailySummary: () => null,
      getSummaryFeedback: () => null,
      ...answers.ai,
    },
  });
  await render(<ChartsView onClose={() => {}} />);
}
const point = (name: string) => page.getByRole('img', { name, exact: true });
const chart = (name: string) => page.getByRole('group', { name, exact: true });

beforeEach(forgetSummary);

test('an open page follows the focus that ends, from nothing to its first charts', async () => {
  let raw = NOTHING;
  await open(() => raw);
  await expect.element(page.getByRole('img', { name: /^No charts yet/ })).toBeVisible();
  raw = { ...NOTHING, totalFocusSeconds: 1500, days: { [today]: aDay(25) }, hourly: { 9: 1500 } };
  useTovrin.setState({ progression: aView() });
  await expect.element(point(`${today}: 25m`)).toBeVisible();
  await expect.element(point(`${addDays(today, -1)}: Time off`)).toBeVisible();
  await expect.element(page.getByText('25m total')).toBeVisible();
  await expect.element(chart('When you focus').getByRole('img', { name: '9: 25m' })).toBeVisible();

  raw = { ...raw, days: { [today]: aDay(90) } };
  useTovrin.setState({ progression: aView() });
  await expect.element(point(`${today}: 1.5h`)).toBeVisible();
  // One declared day off is something to show.
  raw = { ...NOTHING, restDays: { [today]: true } };
  useTovrin.setState({ progression: aView() });
  await expect.element(page.getByText('0m total')).toBeVisible();

  // A guest's charts are on no other device, whatever the user before has chosen.
  const footer = page.getByText(/^Charts update as you focus/);
  useTovrin.setState({ syncOn: true, account: anAccount({ signedIn: false }) });
  await expect.element(footer).toHaveTextContent(/focus\.$/);
  useTovrin.setState({ account: anAccount({ signedIn: true }) });
  await expect.element(footer).toHaveTextContent(/and sync across your devices\.$/);
});

test('what could not be read is read again, and stays while it cannot', async () => {
  let fails = true;
  let readings = 0;
  await open(() => {
    readings += 1;
    if (fails) throw new Error('A damaged file');
    return { ...NOTHING, totalFocusSeconds: 60, days: { [today]: aDay(1) } };
  });
  const retry = page.getByRole('button', { name: 'Try again' });
  await expect.element(retry).toBeVisible();
  fails = false;
  await retry.click();
  await expect.element(point(`${today}: 1m`)).toBeVisible();
  fails = true;
  readings = 0;
  useTovrin.setState({ progression: aView() });
  await expect.poll(() => readings).toBe(1);
  await muchLater();
  await expect.element(point(`${today}: 1m`)).toBeVisible();
});

test('with the keyboard a chart is one stop, and its points are read with the arrows', async () => {
  await open(() => ({ ...NOTHING, totalFocusSeconds: 60, days: { [addDays(today, -7)]: aDay(40) } }));
  await expect.element(chart('Focus calendar')).toBeVisible();
  page.getByRole('tab', { name: 'Year' }).first().element().focus();
  await userEvent.tab();
  await expect.element(point(`${today}: 0m`)).toHaveFocus();
  await userEvent.keyboard('{ArrowLeft}');
  await expect.element(point(`${addDays(today, -7)}: 40m`)).toHaveFocus();
  await expect.element(page.getByRole('tooltip')).toHaveTextContent(`${addDays(today, -7)}: 40m`);
  await userEvent.tab({ shift: true });
  await expect.element(page.getByRole('tab', { name: 'Year' }).first()).toHaveFocus();
});

test('focus is broken down by what there still is, and what had no tag is named', async () => {
  const report = vi.fn(() => [
    { tagId: '_none', seconds: 3600 },
    { tagId: 'gone', seconds: 1800 },
    { tagId: 'reading', seconds: 7200 },
  ]);
  await open(() => ({ ...NOTHING, totalFocusSeconds: 60 }), {
    tags: { report },
    projects: { report: () => [{ projectId: 'gone', seconds: 60, tags: [] }] },
  });
  useTovrin.setState({ tags: [{ id: 'reading', name: 'Reading', color: '#38bdf8' }] });
  const card = page.getByRole('region', { name: 'By project' });
  await expect.element(card).toHaveTextContent('No data yet');
  await page.getByRole('tab', { name: 'By tag' }).click();
  const rows = page.getByRole('region', { name: 'By tag' }).getByRole('listitem');
  await expect.element(rows.nth(0)).toHaveTextContent('Reading2h67%');
  await expect.element(rows.nth(1)).toHaveTextContent('Non-tagged1h33%');
  expect(rows.elements()).toHaveLength(2);
  await page.getByRole('region', { name: 'By tag' }).getByRole('tab', { name: 'Week' }).click();
  await vi.waitFor(() => expect(report).toHaveBeenLastCalledWith(7));
});

const SOME = { ...NOTHING, totalFocusSeconds: 60 };

test('the last word on the day shows until the next one is there; what comes for one user is not for the next', async () => {
  writeCachedSummary(today, 'en', { text: 'A calm week.', ai: true });
  let say: (card: { text: string; ai: boolean }) => void = () => {};
  const later = new Promise<{ text: string; ai: boolean }>((resolve) => {
    say = resolve;
  });
  const dailySummary = vi.fn().mockReturnValueOnce(later).mockReturnValue(null);
  await open(() => SOME, { ai: { dailySummary } });
  await expect.element(page.getByText('A calm week.')).toBeVisible();

  forgetSummary();
  beginScopeChange()();
  await vi.waitFor(() => expect(dailySummary).toHaveBeenCalledTimes(2));
  say({ text: 'A busy week.', ai: true });
  await later;
  await expect.element(page.getByText(/^A (calm|busy) week/)).not.toBeInTheDocument();
  expect(readCachedSummary(today, 'en')).toBeUndefined();
});

test('it follows the focus that ends while the page is open', async () => {
  let text = 'No focus logged yet today.';
  await open(() => SOME, { ai: { dailySummary: () => ({ text, ai: null }) } });
  await expect.element(page.getByText(text)).toBeVisible();
  text = 'You focused for 25 minutes today.';
  useTovrin.setState({ progression: aView({ todaySessions: 1 }) });
  await expect.element(page.getByText(text)).toBeVisible();
});

test('what the user thinks of it is sent, and what does not arrive stays as it was typed', async () => {
  const submit = vi.fn().mockReturnValueOnce(false).mockReturnValue(true);
  await open(() => SOME, {
    ai: { dailySummary: () => ({ text: 'A calm week.', ai: true }), submitSummaryFeedback: submit },
  });
  // The user asks for it: a running focus is not in its way.
  useTovrin.setState({ timer: { kind: 'focus', remaining: 60, total: 60, isRunning: true } });
  await page.getByRole('button', { name: 'Give feedback about this summary' }).click();
  const asks = page.getByRole('dialog', { name: 'How was today’s summary?' });
  const send = asks.getByRole('button', { name: 'Send feedback' });
  await expect.element(send).toBeDisabled();
  (asks.getByRole('radio', { name: '4 / 5' }).element() as HTMLElement).click();
  await asks.getByLabelText('What did you like? (optional)').fill(' Short. ');
  await send.click();
  await expect.element(asks).toHaveTextContent('Couldn’t save. Sign in and try again.');
  await send.click();
  await expect.element(asks).toHaveTextContent('Thanks! You can edit this until tomorrow.');
  expect(submit).toHaveBeenLastCalledWith(today, 4, 'Short.', '');
  await expect.element(page.getByRole('button', { name: 'Edit your feedback for today' })).toBeInTheDocument();
  useTovrin.setState({ timer: null });
});
