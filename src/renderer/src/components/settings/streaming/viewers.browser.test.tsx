/*
 * Tests the chat card and the Twitch card against a core played by local objects. Answers change
 * these objects and return them whole, so the steps of each test depend on their order. The chat
 * test follows a name from refusal to saving and then the other fields up to signing out. The
 * Twitch test holds back slow answers and moves the polling timer by hand, which lets it look at
 * the states in between.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { Json } from '../../../../../shared/read';
import { type StreamProfile, TWITCH_SWITCH_DEFAULTS, type TwitchStatus } from '../../../../../shared/stream';
import { useTovrin } from '../../../store/index';
import { anAccount } from '../../../testing/fixtures';
import { openPage } from '../../../testing/openPage';
import { StreamChatSettings } from './StreamChatSettings';
import { TwitchSettings } from './TwitchSettings';

const account = { get: () => anAccount({ signedIn: true, id: 1 }) };
/**
 * Exact, because 'Save' would otherwise also match the button once it says 'Saved'.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
const box = (name: string) => page.getByRole('checkbox', { name });

test('chat knows the user by a name of their own, and answers only what they share', async () => {
  let profile: StreamProfile = {
    ...{ enabled: false, handle: null, groupId: null, groups: [{ id: 7, name: 'Night owls' }] },
    commands: {
      nightbot: { join: '!addcom !join x', focus: '!addcom !focus x', odd: 'odd' },
      fossabot: { focus: 'y' },
    },
  };
  // While this is not empty, each save throws it as its error.
  let refusal = '';
  const core = await openPage([], {
    answers: {
      account,
      streamChat: {
        get: () => profile,
        // The language goes along with each save but is no part of the profile, so it is taken out
        // before the rest is merged in.
        save({ lang, ...update }: Json) {
          if (refusal) throw new Error(refusal);
          profile = { ...profile, ...update };
          return profile;
        },
      },
    },
  });
  await render(<StreamChatSettings />);
  const name = page.getByRole('textbox', { name: 'Your name in chat answers' });
  await expect.element(box('Share my status')).toBeDisabled();
  await name.fill('Le');
  await expect.element(button('Save')).toHaveAttribute('aria-disabled', 'true');
  await name.fill('Lena _S');
  // The part after @@ is the sentence the user must get to see.
  refusal = 'HTTP422::handle@@Somebody else has that name.';
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByText('Somebody else has that name.')).toBeVisible();
  refusal = '';
  await button('Save').click();
  await expect.element(button('Saved')).toBeVisible();
  // 'Lena _S' was typed: the space is gone and the letters are small by the time it is sent.
  expect(core.sent('streamChat.save').at(-1)).toEqual([{ handle: 'lena_s', lang: 'en' }]);

  // A name that is typed meanwhile stays, and is not said to be saved.
  await name.fill('another');
  // The answer to this save still carries the handle 'lena_s'. It must not overwrite the text in
  // the field, nor make the button say 'Saved' for it.
  await box('Share my status').click();
  await expect.element(box('Share my status')).toBeChecked();
  await expect.element(name).toHaveValue('another');
  await expect.element(button('Save')).toBeVisible();
  await page.getByRole('button', { name: /^Study group/ }).click();
  await page.getByRole('option', { name: 'Night owls' }).click();
  await vi.waitFor(() => expect(core.sent('streamChat.save').at(-1)).toEqual([{ groupId: 7, lang: 'en' }]));

  const lines = () => [...document.querySelectorAll('code')].map(({ textContent }) => textContent);
  // Focus comes before join although the profile lists them the other way round, and the unknown
  // command 'odd' is left out.
  expect(lines()).toEqual(['!addcom !focus x', '!addcom !join x']);
  await page.getByRole('tab', { name: 'Fossabot' }).click();
  expect(lines()).toEqual(['y']);
  // Signing out makes `whoIsHere` return null, so the form gives way to the note.
  useTovrin.setState({ account: anAccount({ signedIn: false }) });
  await expect.element(page.getByText('Sign in to share your status with chat.')).toBeVisible();
  await expect.element(name).not.toBeInTheDocument();
});

test('the card of Twitch says how the channel stands, and hides its name on air', async () => {
  let status: TwitchStatus = {
    ...{ signedIn: true, ready: false, linked: false, login: null, botReady: true, broken: false, connecting: false },
    ...{
      listening: false,
      live: false,
      switches: TWITCH_SWITCH_DEFAULTS,
      pointsError: {},
      error: null,
      botHeld: false,
    },
  };
  let answer = (_: Partial<TwitchStatus>) => {};
  const change = (changed: Partial<TwitchStatus>) => {
    status = { ...status, ...changed };
    return status;
  };
  // An answer that waits until the test calls `answer`. Each call puts its own resolver there, so
  // `answer` belongs to the latest request made this way.
  const later = () =>
    new Promise<TwitchStatus>((resolve) => {
      answer = (changed) => resolve(change(changed));
    });
  const core = await openPage([], {
    answers: {
      account,
      twitch: {
        // Only the first question, asked with true, is held back; the regular ones get the current
        // status at once.
        status: (refresh) => (refresh ? later() : status),
        connect: later,
        disconnect: later,
        // The reward for a hat never turns on here and comes back with a reason, as for a channel
        // without the needed standing.
        setSwitch: (key, on) =>
          change({
            switches: { ...status.switches, [key]: on && key !== 'rewardHat' },
            pointsError: { hat: 'needs-affiliate' },
          }),
      },
    },
  });
  // Has to come before rendering, as the card sets its interval when it mounts. Only intervals are
  // faked, so the retries of the expectations, which use other timers, go on running.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const poll = () => vi.advanceTimersByTime(3000);
  await render(<TwitchSettings />);
  // This regular question is answered with `ready: false` while the first is still open. The card
  // must stay empty and not call Twitch unavailable yet.
  poll();
  // Nobody knows yet.
  await expect.element(page.getByText("Twitch isn't available")).not.toBeInTheDocument();
  answer({ ready: true });
  await button('Connect Twitch').click();
  await expect.element(button('Connect Twitch')).toHaveAttribute('aria-disabled', 'true');
  // The request to connect is still open, so the card can learn only from polling that it is
  // connecting, and offer Cancel.
  change({ connecting: true });
  poll();
  await button('Cancel').click();
  expect(core.sent('twitch.cancelConnect')).toHaveLength(1);
  // Resolves the request to connect, the last one held back. Cancelling did not replace its
  // resolver.
  answer({ connecting: false, error: 'already_linked' });
  await expect.element(page.getByText('already connected to another Tovrin account')).toBeVisible();

  change({ linked: true, login: 'lena_studies', error: null, listening: true });
  useTovrin.setState({ streamerMode: true });
  poll();
  await expect.element(page.getByText('Waiting for you to go live.')).toBeVisible();
  expect(document.body.textContent).not.toContain('lena_studies');
  // The switch goes on at once, then off again when the answer says so.
  await box('Give Tovrin a hat').click();
  await expect.element(page.getByText('Channel Points need Twitch Affiliate or Partner')).toBeVisible();
  await expect.element(box('Give Tovrin a hat')).not.toBeChecked();
  await button('Disconnect').click();
  answer({ error: 'disconnect_failed' });
  await expect.element(page.getByText('Could not reach Tovrin.')).toBeVisible();
  useTovrin.setState({ streamerMode: false });
  vi.useRealTimers();
});
