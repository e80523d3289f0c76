import { expect, onTestFinished, test, vi } from 'vitest';
import { stopTime } from '../../../../test/support/time';
import { net } from '../../../bridge/net';
import { progression as progressionBridge } from '../../../bridge/progression';
import { DEFAULT_COSMETICS, type PetCosmetics } from '../../../shared/pet/look';
import type { Json } from '../../../shared/read';
import { anAccount, aView } from '../testing/fixtures';
import { openPage } from '../testing/openPage';
import { useTovrin } from './index';

const state = useTovrin.getState;
const ADA = anAccount({ signedIn: true, email: 'ada@example.org' });

/** A page of Ada's, and what her account keeps of the look. */
async function open({ look = null as Json | null, online = true } = {}) {
  /** `ready` holds its answers back. */
  const service = { look, online, ready: Promise.resolve() };
  const core = await openPage([], {
    view: aView({ overallLevel: 3 }),
    answers: {
      account: {
        get: () => ADA,
        async getCustomization() {
          const { online, look, ready } = service;
          await ready;
          return online ? { ok: true, look } : { ok: false };
        },
        saveCustomization(sent: PetCosmetics) {
          if (service.online) service.look = { ...sent };
          return service.online;
        },
      },
    },
  });
  await vi.waitUntil(() => state().account);
  const saves = () => core.sent('account.saveCustomization').length;
  return { ...core, service, saves };
}

test('a look that was changed without the service is sent when it answers, and nothing older takes its place', async () => {
  const before = await open({ look: { blobColor: 'mint' }, online: false });
  await state().commitCosmetics({ blobColor: 'rose', eyes: 'wide' });
  expect(before.sent('petIcon.generate')).toMatchObject([[{ blobColor: 'rose', eyes: 'default' }]]);
  // Somebody else is here meanwhile, whose look cannot be sent either.
  useTovrin.setState({ account: anAccount({ signedIn: true, email: 'ben@example.org' }) });
  await state().commitCosmetics({ blobColor: 'amber' });
  // Another start of the page.
  useTovrin.setState(useTovrin.getInitialState(), true);
  const { service, tell } = await open({ look: { blobColor: 'mint' }, online: false });
  await state().applyAccountCustomization();
  state().applyCosmetics({ blobColor: 'mint' });
  expect(state().blobColor).toBe('rose');
  service.online = true;
  tell(net.onServerOnline);
  await vi.waitFor(() => expect(service.look).toMatchObject({ blobColor: 'rose', eyes: 'default' }));
  // Of Ben's it goes on waiting for him.
  const waiting = () => Object.keys(localStorage).filter((key) => key.startsWith('tovrin.unsentLook'));
  await vi.waitFor(() => expect(waiting()).toHaveLength(1));
  expect(waiting()[0]).not.toContain('ben');
});

test('a look that an earlier version left under an address is sent, and the address is gone', async () => {
  localStorage.setItem('tovrin.unsentLook.ada@example.org', JSON.stringify({ blobColor: 'rose' }));
  const { service } = await open({ look: { blobColor: 'mint' } });
  await vi.waitFor(() => expect(service.look).toMatchObject({ blobColor: 'rose' }));
  expect(Object.keys(localStorage).filter((key) => key.includes('@'))).toEqual([]);
});

test('many changes are one save, and their echo changes nothing', async () => {
  const { service, saves } = await open({ look: {} });
  stopTime('2026-03-04T10:00:00Z');
  onTestFinished(() => void vi.useRealTimers());
  for (const blobColor of ['rose', 'mint', 'amber']) state().changeLook({ blobColor });
  expect(saves()).toBe(0);
  await vi.advanceTimersByTimeAsync(600);
  expect([saves(), service.look?.blobColor]).toEqual([1, 'amber']);
  state().applyCosmetics({ blobColor: 'rose' });
  expect(state().blobColor).toBe('amber');
  await vi.advanceTimersByTimeAsync(6000);
  service.look = { blobColor: 'rose', blobSkin: 'gold', eyes: 7 };
  await state().applyAccountCustomization();
  expect(state()).toMatchObject({ blobColor: 'rose', blobSkin: 'free', eyes: 'default' });
});

test('a look is whole before the level is known, and its icon when the growth of another device has come', async () => {
  const { service, tell, sent } = await open({ look: { eyes: 'wide', blobColor: 'mint' } });
  const { progression } = state();
  useTovrin.setState({ progression: null });
  await state().commitCosmetics({ eyes: 'wide' });
  expect(service.look).toMatchObject({ eyes: 'wide' });

  useTovrin.setState({ progression });
  const before = sent('petIcon.generate').length;
  tell(progressionBridge.onUpdate, aView({ overallLevel: 4 }));
  tell(progressionBridge.onUpdate, aView({ overallLevel: 7 }));
  expect(sent('petIcon.generate').slice(before)).toMatchObject([[{ eyes: 'wide' }]]);
});

test('an answer that was long on its way does not undo what the user has saved meanwhile', async () => {
  const { service } = await open({ look: { blobColor: 'mint' } });
  stopTime('2026-03-04T10:00:00Z');
  onTestFinished(() => void vi.useRealTimers());
  let answer = () => {};
  service.ready = new Promise((resolve) => (answer = resolve));
  const asked = state().applyAccountCustomization();
  await vi.advanceTimersByTimeAsync(1000);
  await state().commitCosmetics({ blobColor: 'rose' });
  await vi.advanceTimersByTimeAsync(9000);
  answer();
  await asked;
  expect([state().blobColor, service.look?.blobColor]).toEqual(['rose', 'rose']);
});

test('whoever signs in has their own look at once, whatever the one before them has just changed', async () => {
  const { service } = await open({ look: { blobColor: 'mint' } });
  useTovrin.setState({ account: anAccount() });
  await state().commitCosmetics({ blobColor: 'rose' });
  useTovrin.setState({ account: ADA });
  await state().applyAccountCustomization();
  expect([state().blobColor, service.look?.blobColor]).toEqual(['mint', 'mint']);
});

test('an account without a look gets the guest’s; one that cannot be read keeps its own', async () => {
  const { service, saves } = await open({ online: false });
  useTovrin.setState({ blobColor: 'rose' });
  await state().applyAccountCustomization();
  expect(saves()).toBe(0);
  service.online = true;
  await state().applyAccountCustomization();
  expect(service.look).toEqual({ ...DEFAULT_COSMETICS, blobColor: 'rose' });
});

test('after a sign-out the guest’s look and name are back', async () => {
  const { sent } = await open();
  useTovrin.setState({ account: anAccount() });
  state().setPetName('Moss');
  useTovrin.setState({ account: ADA });
  state().setPetName('Fern');
  await state().commitCosmetics({ plusHatColor: '#fff' });
  useTovrin.setState({ account: anAccount() });
  await state().restoreGuestCustomization();
  state().flushPendingPersist();
  expect(state()).toMatchObject({ ...DEFAULT_COSMETICS, petName: 'Moss' });
  expect(sent('prefs.set').at(-1)).toEqual([{ petName: 'Moss' }]);
});
