import type { KeyboardEvent } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { ClientCompatView } from '../../../../bridge/clientCompat';
import { type UpdateStatus, updater } from '../../../../bridge/updater';
import { useTovrin } from '../../store/index';
import { fakeCore } from '../../testing/fakeCore';
import { anAccount } from '../../testing/fixtures';
import { ToastHost } from '../kit/ToastHost';
import { useBannerActive } from './bannerSlot';
import { TopBannerStack } from './TopBannerStack';

const button = (name: string) => page.getByRole('button', { name });
const banners = () => [...document.querySelectorAll('.notice p')].map(({ textContent }) => textContent?.trim());

const READY: UpdateStatus = { state: 'downloaded', supported: true, version: '2.5' };
const OUTDATED: ClientCompatView = {
  status: 'outdated',
  updateBy: null,
  latest: '3.0',
  minimum: null,
  downloadUrl: '',
  note: null,
  phase: 'none',
  download: 'idle',
  percent: null,
};
const NEW = "Tovrin 2.5 just landed! Update to unwrap what's new.";
const GOING = /^Your account is scheduled for deletion. It’ll be permanently deleted on/;

const leaving = anAccount({ signedIn: true, scheduledForDeletionAt: '2026-05-05T10:00:00Z' });

const CHEERED = 'Noa sent you a cheer';
const CheerWaits = () => <output>{useBannerActive('cheer') ? 'A cheer waits' : ''}</output>;

/** How many banners were painted together, at most. */
function watchFrames() {
  let most = 0;
  let frame = requestAnimationFrame(function look() {
    most = Math.max(most, banners().length);
    frame = requestAnimationFrame(look);
  });
  onTestFinished(() => cancelAnimationFrame(frame));
  return () => most;
}

test('one thing is said at a time, the most pressing first', async () => {
  const answers = [leaving, anAccount({ signedIn: true })];
  const pending: object[] = [];
  const core = fakeCore({
    friends: { cheerPending: () => ({ pending: [...pending] }), cheerIgnore: () => ({}) },
    updater: { getStatus: () => READY },
    account: { cancelDeletion: () => answers.shift() ?? leaving },
    net: { unreachable: () => 'offline' },
  });
  useTovrin.setState({ hydrated: true, account: anAccount({ signedIn: true }) });
  const most = watchFrames();
  await render(
    <>
      <TopBannerStack under={false} />
      <CheerWaits />
      <ToastHost />
    </>,
  );
  await expect.poll(banners).toEqual([NEW]);
  pending.push({ id: 1, from: 'Noa' });
  useTovrin.setState({ socialPulse: 1 });
  await expect.poll(banners).toEqual([CHEERED]);
  useTovrin.setState({ account: leaving });
  await expect.poll(banners).toEqual([expect.stringMatching(GOING)]);
  await expect.element(page.getByText('A cheer waits')).toBeVisible();

  // A deletion that could not be taken back is still to come.
  await button('Cancel deletion').click();
  await expect.element(page.getByText(/^Could not reach Tovrin/)).toBeVisible();
  expect(banners()).toEqual([expect.stringMatching(GOING)]);
  useTovrin.setState({ unsaved: true });
  await expect.poll(banners).toEqual([expect.stringMatching(/^Your changes can't be saved/)]);
  useTovrin.setState({ unsaved: false, isRefused: true });
  await expect.poll(banners).toEqual([expect.stringMatching(/^Your changes don't reach your other devices/)]);
  useTovrin.setState({ isRefused: false });
  await button('Cancel deletion').click();
  await expect.poll(banners).toEqual([CHEERED]);
  await button('Ignore').click();
  await expect.poll(banners).toEqual([NEW]);
  expect(most()).toBe(1);

  await button('Later').click();
  await expect.poll(banners).toEqual([]);
  expect(core.sent('updater.installOnQuit')).toHaveLength(1);
  core.tell(updater.onStatus, { ...READY, version: '2.6' });
  await button('Update now').click();
  expect(core.sent('updater.install')).toHaveLength(1);
  core.tell(updater.onStatus, { ...READY, state: 'error', error: 'Refused', lastResult: 'not-installed' });
  await expect.element(page.getByText("The update couldn't be installed.")).toBeVisible();
  expect(banners()).toEqual([]);
});

test('a version that will stop working says so also where updates are not to be seen, but not during a focus', async () => {
  const core = fakeCore({ updater: { getStatus: () => ({ ...READY, state: 'downloading', percent: 40 }) } });
  useTovrin.setState({ hydrated: true });
  await render(<TopBannerStack under={false} />);
  await expect.poll(banners).toEqual(['New Tovrin version is downloading… 40%']);
  const { minimalistShow } = useTovrin.getState();
  useTovrin.setState({ minimalist: true, minimalistShow: { ...minimalistShow, updates: false } });
  await expect.poll(banners).toEqual([]);

  useTovrin.setState({ clientCompat: { ...OUTDATED, updateBy: '2026-04-01', note: 'Sorry!' } });
  const soon = 'This version will stop working on April 1, 2026. Update now. Sorry!';
  await expect.poll(banners).toEqual([soon]);
  useTovrin.setState({ timer: { kind: 'focus', total: 60, remaining: 60, isRunning: false } });
  await expect.poll(banners).toEqual([]);
  useTovrin.setState({ timer: null });
  await button('Update now').click();
  expect(core.sent('clientCompat.updateNow')).toHaveLength(1);
  useTovrin.setState({ clientCompat: { ...OUTDATED, download: 'failed' } });
  await button('Download from the website').click();
  expect(core.sent('clientCompat.openDownload')).toHaveLength(1);
  await button('Later').click();
  await expect.poll(banners).toEqual([]);
  useTovrin.setState({ minimalist: false });
  await expect.poll(banners).toEqual(['New Tovrin version is downloading… 40%']);
});

test('a banner that comes takes no press yet, and nothing from what stands below', async () => {
  fakeCore({ updater: { getStatus: () => READY } });
  const added = vi.fn();
  const typed = ({ key }: KeyboardEvent) => key === 'Enter' && added();
  await render(
    <div>
      <TopBannerStack under={false} />
      <input aria-label="Add task" onKeyDown={typed} />
    </div>,
  );
  await page.getByRole('textbox').click();
  await userEvent.keyboard('Essay');
  useTovrin.setState({ hydrated: true });
  const takes = (selector: string) =>
    [...document.querySelectorAll(selector)].map((control) => getComputedStyle(control).pointerEvents);
  await expect.poll(() => takes('.notice button')).toEqual(['none', 'none']);
  expect(takes('input')).toEqual(['auto']);
  await userEvent.keyboard('{Enter}');
  expect(added).toHaveBeenCalledOnce();
});
