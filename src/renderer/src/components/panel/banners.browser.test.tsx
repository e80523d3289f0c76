import { expect, onTestFinished, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { ClientCompatView } from '../../../../bridge/clientCompat';
import { type UpdateStatus, updater } from '../../../../bridge/updater';
import { useTovrin } from '../../store/index';
import { fakeCore } from '../../testing/fakeCore';
import { anAccount } from '../../testing/fixtures';
import { ToastHost } from '../kit/ToastHost';
import { useBannerActive, useBannerSlot } from './bannerSlot';
import { TopBannerStack } from './TopBannerStack';

const button = (name: string) => page.getByRole('button', { name });
const banners = () => [...document.querySelectorAll('.notice p, .cheer')].map(({ textContent }) => textContent?.trim());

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

function Cheer() {
  const wants = useTovrin((state) => state.isCelebrating);
  const granted = useBannerSlot('cheer', wants);
  const active = useBannerActive('cheer');
  return (
    <>
      {granted && <p className="cheer">Well done</p>}
      <output>{active ? 'A cheer waits' : ''}</output>
    </>
  );
}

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
  const core = fakeCore({
    updater: { getStatus: () => READY },
    account: { cancelDeletion: () => answers.shift() ?? leaving },
    net: { unreachable: () => 'offline' },
  });
  useTovrin.setState({ hydrated: true });
  const most = watchFrames();
  await render(
    <>
      <TopBannerStack under={false} />
      <Cheer />
      <ToastHost />
    </>,
  );
  await expect.poll(banners).toEqual([NEW]);
  useTovrin.setState({ isCelebrating: true });
  await expect.poll(banners).toEqual(['Well done']);
  useTovrin.setState({ account: leaving });
  await expect.poll(banners).toEqual([expect.stringMatching(GOING)]);
  await expect.element(page.getByText('A cheer waits')).toBeVisible();

  // What could not be taken back is still to come.
  await button('Cancel deletion').click();
  await expect.element(page.getByText(/^Could not reach Tovrin/)).toBeVisible();
  expect(banners()).toEqual([expect.stringMatching(GOING)]);
  await button('Cancel deletion').click();
  await expect.poll(banners).toEqual(['Well done']);
  useTovrin.setState({ isCelebrating: false });
  await expect.poll(banners).toEqual([NEW]);
  expect(most()).toBe(1);

  await button('Later').click();
  await expect.poll(banners).toEqual([]);
  expect(core.sent('updater.installOnQuit')).toHaveLength(1);
  core.tell(updater.onStatus, { ...READY, version: '2.6' });
  await button('Update now').click();
  expect(core.sent('updater.install')).toHaveLength(1);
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
