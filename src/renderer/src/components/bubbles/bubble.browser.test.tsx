/*
 * Tests the pet's messages in a real browser, in the panel and in the companion. Each test opens a
 * page, renders a view and then puts a nudge or a card straight into the store, as if it had just
 * arrived. Answers are given by keyboard or pointer, and checked by what is on the screen, where
 * the focus lands and which calls core.sent lists. The store and the address are shared by the
 * whole page, so a test sets the mode before it renders.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { AiBubble } from '../../store/bubbles';
import { handOverBubble, takeBubble, takePage } from '../../store/handover';
import { useTovrin } from '../../store/index';
import { openPage } from '../../testing/openPage';
import { seen } from '../../testing/seen';
import { CompanionView } from '../companion/CompanionView';
import { FocusView } from '../focus/FocusView';

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const thirst = 'Time for a sip of water?';
const remind = () => useTovrin.setState({ activeNudge: { kind: 'water', variant: 0 } });
/**
 * The tabpanel role matters: the card looks for it to learn how far up it may stand.
 */
const Panel = () => (
  <div className="h-dvh" role="tabpanel">
    <FocusView />
  </div>
);
const isThirsty = () => useTovrin.getState().activeNudge !== null;

test.each([false, true])(
  'a reminder is answered with the keyboard, which then stays at the timer (minimalist: %s)',
  async (minimalist) => {
    const core = await openPage();
    useTovrin.setState({ minimalist });
    await render(<Panel />);
    remind();
    // The message is announced as well, so the search is kept to the panel.
    await expect.element(page.getByRole('tabpanel').getByText(thirst)).toBeVisible();
    await seen();
    (button('Not now').element() as HTMLElement).focus();
    await userEvent.keyboard('{Enter}');
    await expect.element(button('Not now')).not.toBeInTheDocument();
    // The nudge is gone from the store, and the core was told exactly once, with the kind and the
    // answer.
    expect([isThirsty(), core.sent('progression.recordNudgeResponse')]).toEqual([false, [['water', 'no']]]);
    // The button that had the focus no longer exists, so the focus has to be moved or the keyboard
    // user would lose their place.
    await expect.element(button(/^Start/)).toHaveFocus();
  },
);

test('in the companion the pet makes room for its words; without a pet they take the place of the clock, but not of a focus', async () => {
  await openPage();
  history.replaceState(null, '', '?mode=companion');
  await page.viewport(360, 280);
  await render(<CompanionView />);
  remind();
  // The button back to the window gives way while the pet speaks, and returns after the answer.
  await expect.element(button('Back to window')).not.toBeInTheDocument();
  await expect.element(button('Done')).toBeVisible();
  await seen();
  (button('Done').element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(button('Back to window')).toBeInTheDocument();
  await expect.element(button(/^Start/)).toHaveFocus();

  // Without a pet it is the timer ring that gives way, and the button back to the window stays.
  useTovrin.setState({ minimalist: true });
  remind();
  await expect.element(button('Done')).toBeVisible();
  expect(document.querySelector('.timer-ring')).toBeNull();
  await expect.element(button('Back to window')).toBeInTheDocument();
  // With a focus running, the nudge is set in the store but must not be drawn.
  useTovrin.setState({ timer: { kind: 'focus', remaining: 60, total: 60, isRunning: true } });
  remind();
  await expect.element(button('Done')).not.toBeInTheDocument();
});

/**
 * The first reaction has 20 characters and is shown as a shorter one. "Tell me more" has exactly
 * 12, the most that is shown unchanged.
 */
const card: AiBubble = {
  kind: 'fun',
  text: 'Owls can turn their heads almost all the way round.',
  face: 'wink',
  buttons: ['Not my kind of thing', 'Odd', 'Tell me more'],
  why: 'You told me that you like owls.',
};
const say = (aiBubble: AiBubble) => useTovrin.setState({ aiBubble });

test('a long word stays in the bubble', async () => {
  await openPage();
  await render(<Panel />);
  say({ ...card, text: 'On to Donaudampfschifffahrtsgesellschaftskapitaensclubhausschluessel!' });
  await expect.element(button('Odd')).toBeVisible();
  const bubble = document.querySelector('.bubble');
  // A word that does not break would make the content wider than the box, and scrollWidth larger
  // than clientWidth.
  expect(bubble?.scrollWidth).toBe(bubble?.clientWidth);
});

test('a card is answered, asked for its reason and objected to with the keyboard; what is written against it stays', async () => {
  // The first report is refused and the second taken, so one test goes through both the failure
  // and the retry.
  const answers = [false, true];
  const core = await openPage([], { answers: { fun: { report: () => answers.shift() ?? false } } });
  await render(<Panel />);
  say(card);
  const report = button('Report this');
  const why = button('Why am I seeing this?');
  await expect.element(report).toBeVisible();
  await seen();
  (report.element() as HTMLElement).focus();
  // The bubble moves as it appears. Its animations are ended first, or the top measured below
  // would be that of a passing moment.
  for (const motion of document.querySelector('.bubble')?.getAnimations() ?? []) motion.finish();
  const top = () => Math.round(document.querySelector('.bubble')?.getBoundingClientRect().top ?? 0);
  const before = top();
  await userEvent.keyboard('{Enter}');
  const field = page.getByRole('textbox');
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard('Not mice?');
  await why.click();
  // A screen reader hears it too.
  await expect.element(page.getByText(card.why ?? '').last()).toBeVisible();
  await expect.element(field).not.toBeInTheDocument();
  // Unfolding a panel must not move the bubble's top, or text and answers would slip from under
  // the pointer.
  await expect.poll(top).toBe(before);

  // A look at another tab.
  await report.click();
  useTovrin.setState({ aiBubble: null });
  await expect.element(report).not.toBeInTheDocument();
  // It has to be the same object, since an objection belongs to its card by identity. The panel is
  // still open too, so the field is back without a click.
  say(card);
  await expect.element(field).toHaveValue('Not mice?');
  await button('Send').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent("Couldn't send.");
  await expect.element(field).toHaveValue('Not mice?');
  await button('Retry').click();
  await expect.element(page.getByText('Thanks, we’ll take a look.').last()).toBeVisible();
  await expect.element(report).toHaveFocus();
  // Index 1 is the retry, which sends the same words as the try that failed.
  expect(core.sent('fun.report')[1]).toEqual([{ statement: card.text, reason: 'Not mice?', locale: 'en' }]);

  // Wordy reactions are shown as short ones, and recorded as they were.
  (button('Odd').element().previousElementSibling as HTMLElement).focus();
  // The first reaction is reached from its neighbour "Odd", because a hash of the card's text
  // picks the words it shows.
  await userEvent.keyboard('{Enter}');
  await expect.element(button(/^Start/)).toHaveFocus();
  expect(core.sent('fun.record')).toMatchObject([[{ chosen: 'Not my kind of thing' }]]);
});

test('the pet steps aside for long words in a low window', async () => {
  await openPage();
  await page.viewport(620, 768);
  await render(<Panel />);
  // Eight times the text and its space make 416 characters, enough to cover the pet's face in this
  // window.
  say({ kind: 'encourage', text: `${card.text} `.repeat(8), face: 'laugh', buttons: ['Thanks!'] });
  await expect.element(button('Thanks!')).toBeVisible();
  // A missing element gives NaN, which fails every comparison, so the checks below cannot pass
  // before the bubble is there.
  const side = (selector: string, side: 'left' | 'right') =>
    document.querySelector(selector)?.getBoundingClientRect()[side] ?? Number.NaN;
  await vi.waitFor(() => expect(side('.blob-eyes', 'right')).toBeLessThan(side('.bubble', 'left') + 4));

  // On a display so low that the pet is tiny.
  await page.viewport(620, 319);
  // A canned text has no wrapper for objections, so its bubble is a direct child of .says, as the
  // next selector needs.
  say({ kind: 'encourage', text: card.text, face: 'laugh', buttons: ['Thanks!'], canned: true });
  await vi.waitFor(() => expect(side('.says > .bubble', 'right') - side('.says', 'left')).toBeGreaterThan(150));
});

test('what needs more room than the companion has goes on in the panel', async () => {
  const core = await openPage();
  history.replaceState(null, '', '?mode=companion');
  await page.viewport(360, 280);
  const companion = await render(<CompanionView />);
  say({ ...card, action: 'set-interests' });
  await button('Report this').click();
  useTovrin.setState({ aiBubble: null });
  say({ kind: 'invite', variant: 1, text: '', buttons: [], face: 'excited' });
  await expect.element(page.getByText('Fancy adding a few?')).toBeVisible();
  await button("Let's go").click();
  // The report and the invitation each ask for the panel once.
  expect(core.sent('window.setMode')).toEqual([['panel'], ['panel']]);
  // The companion does not turn to the page itself; the request waits for the panel.
  expect(useTovrin.getState().pageRequest).toBeNull();
  await companion.unmount();

  history.replaceState(null, '', '?mode=panel');
  expect(takePage()).toEqual({ page: 'settings', target: { tab: 'ai', at: 'funTouches' } });
  expect(takeBubble()).toMatchObject({
    aiBubble: { text: card.text, action: 'set-interests' },
    openBubblePanel: 'report',
  });
  // What is handed over can be taken once; a second look finds nothing.
  expect([takePage(), takeBubble()]).toEqual([null, null]);
  // Too old: the panel has been opened for something else.
  handOverBubble(card, 'why');
  // One millisecond past 15 seconds. This changes the clock only, so the real one is put back at
  // the end.
  vi.setSystemTime(Date.now() + 15_001);
  expect(takeBubble()).toBeNull();
  vi.useRealTimers();
});
