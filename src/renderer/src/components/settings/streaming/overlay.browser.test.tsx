/*
 * Plays through the overlay settings and the switch for the name on streams in a real browser,
 * with the core replaced by answers given here. The first test keeps one status object that its
 * answers change, so each step builds on the one before it. The second holds promises open to look
 * at the switch before and after an answer.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { OVERLAY_LAYOUTS, type OverlayStatus } from '../../../../../shared/stream';
import { useTovrin } from '../../../store/index';
import { openPage } from '../../../testing/openPage';
import { NameOnStreamSetting } from '../NameOnStreamSetting';
import { StreamingTab } from '../StreamingTab';

const button = (name: string) => page.getByRole('button', { name });
const box = (name: string) => page.getByRole('checkbox', { name, exact: true });
const urls = (key: string) =>
  Object.fromEntries(OVERLAY_LAYOUTS.map((layout) => [layout, `http://here/?k=${key}&layout=${layout}`])) as never;

test('the picture is turned on, copied and given another address, and says what is wrong with it', async () => {
  let status: OverlayStatus = {
    ...{ enabled: false, running: false, port: 27183, error: null, viewers: 0, plan: null },
    urls: urls('old'),
  };
  // Changes the status and returns it whole, as the core answers. Called outside an answer, it
  // changes the core behind the page's back.
  const now = (change: Partial<OverlayStatus>) => {
    status = { ...status, ...change };
    return status;
  };
  await openPage([], {
    answers: {
      streamOverlay: {
        status: () => status,
        setEnabled: (enabled) => now({ enabled, running: enabled }),
        newUrl: () => now({ urls: urls('new') }),
        // More than 24 blocks leave the status as it was, which is how this core turns a plan
        // down. An accepted plan comes back with all 4 blocks done, and null clears it.
        setPlan: (plan) =>
          plan && plan.blocks > 24 ? status : now({ plan: plan && { ...plan, done: 4, startedAt: 0 } }),
      },
    },
  });
  const copied = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
  // With streamer mode on the addresses must stay hidden, although copying still has to yield the
  // real one.
  useTovrin.setState({ streamerMode: true });
  await render(<StreamingTab />);
  await box('Turn on the overlay').click();
  await expect.element(page.getByText('On. No OBS source is showing it yet.')).toBeVisible();

  // By keyboard alone.
  page.getByRole('radio', { name: 'Just Tovrin' }).element().focus();
  // The arrow moves the choice from 'Just Tovrin' to the layout 'bar', two tabs lead to the copy
  // button, and Enter presses it.
  await userEvent.keyboard('{ArrowRight}{Tab}{Tab}{Enter}');
  await expect.element(button('Copied')).toBeVisible();
  expect(copied).toHaveBeenCalledWith('http://here/?k=old&layout=bar');
  expect(document.body.textContent).not.toContain('http://here');

  await button('New link').click();
  await button('Make a new link').click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  await button('Show').click();
  await expect.element(page.getByText('http://here/?k=new&layout=bar')).toBeVisible();

  const blocks = page.getByRole('spinbutton', { name: 'Blocks' });
  await blocks.fill('25');
  await expect.element(blocks).toHaveAttribute('aria-invalid', 'true');
  // The form does not hold back 25 blocks itself; the core's unchanged status keeps it open, so
  // the same field can be filled again.
  await button('Start plan').click();
  await blocks.fill('4');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByText('Block 4 of 4 · 50/10')).toBeVisible();
  await button('Stop plan').click();
  await expect.element(blocks).toHaveValue('4');

  // No press leads to this change; the page has to find it out by asking again.
  now({ running: false, error: 'in-use' });
  await expect.element(page.getByText(/is already using port 27183/)).toBeVisible();
  await expect.element(button('Copy link')).toHaveAttribute('aria-disabled', 'true');
});

test('whether a name may be shown on streams is not said before it is known', async () => {
  // Each save waits here until the test resolves it, so the switch can be checked while the answer
  // is still due.
  const saves: ((on: boolean) => void)[] = [];
  let fails = false;
  let answer = (_: boolean) => {};
  await openPage([], {
    answers: {
      friends: {
        nameOnStream: () => new Promise((resolve) => (answer = resolve)),
        setNameOnStream: () =>
          fails ? Promise.reject(new Error('HTTP503::')) : new Promise((resolve) => saves.push(resolve)),
      },
    },
  });
  await render(<NameOnStreamSetting />);
  const name = box('Show my first name on streams');
  await expect.element(name).toBeDisabled();
  answer(true);
  await expect.element(name).toBeChecked();
  await name.click();
  await expect.element(name).not.toBeChecked();
  // The service confirms that the name is off. This is the state the switch must return to when
  // the next save fails.
  saves[0]?.(false);
  fails = true;
  await name.click();
  await expect.element(page.getByRole('alert')).toBeVisible();
  await expect.element(name).not.toBeChecked();
});
