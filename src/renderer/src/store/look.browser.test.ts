import { expect, onTestFinished, test, vi } from 'vitest';
import { stopTime } from '../../../../test/support/time';
import { net } from '../../../bridge/net';
import { DEFAULT_COSMETICS, type PetCosmetics } from '../../../shared/pet/look';
import type { Json } from '../../../shared/read';
import { anAccount, aView } from '../testing/fixtures';
import { openPage } from '../testing/openPage';
import { useTovrin } from './index';

const state = useTovrin.getState;
const ADA = anAccount({ signedIn: true, email: 'ada@example.org' });

/** A page of Ada's, and what her account keeps of the look. */
async function open({ look = null as Json | null, online = true } = {}) {
  const service = { look, online };
  const core = await openPage([], {
    view: aView({ overallLevel: 3 }),
    answers: {
      account: {
        get: () => ADA,
        getCustomization: () => (service.online ? { ok: true, look: service.look } : { ok: false }),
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
  await vi.waitFor(() => expect(localStorage.getItem('tovrin.unsentLook.ada@example.org')).toBeNull());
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
