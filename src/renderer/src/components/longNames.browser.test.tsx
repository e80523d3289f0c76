/*
 * Checks that long names spoil neither the friend dialog nor the question on leaving a group. Each
 * piece is rendered in a narrow window, then measured for sideways overflow and probed for covered
 * buttons.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { fakeCore } from '../testing/fakeCore';
import { LeaveQuestion } from './groups/LeaveQuestion';
import { FriendDialogShell } from './social/friends/FriendDialogShell';

const name = 'Maximiliana-Konstantina Featherstonehaugh-Hohenzollern';
/**
 * One word without a hyphen, so it offers no natural place to break.
 */
const word = 'Donaudampfschifffahrtsgesellschaftskapitaensclubhausschluesseldienst';
const nothing = () => {};

test.each([
  [
    'of a friend in their dialog',
    <FriendDialogShell key="" name={name} onClose={nothing}>
      Hello
    </FriendDialogShell>,
  ],
  [
    'of a group, in the question on leaving it',
    <LeaveQuestion key="" group={{ id: 1, name: word }} leave={nothing} onClose={nothing} />,
  ],
])('a long name %s covers no button and widens nothing', async (_, piece) => {
  fakeCore({ coop: { state: () => ({}) } });
  await page.viewport(400, 600);
  await render(piece);
  await expect.element(page.getByRole('button').first()).toBeVisible();
  // Sizes and positions count only once the opening animations have ended.
  await expect.poll(() => document.getAnimations().filter(({ playState }) => playState === 'running')).toEqual([]);
  const dialog = document.querySelector('.dialog');
  expect(dialog?.scrollWidth).toBe(dialog?.clientWidth);
  // A trial click checks that the button can be reached, without pressing it.
  for (const button of page.getByRole('button').all()) await button.click({ trial: true, timeout: 2000 });
});
