import { expect, test } from 'vitest';
import { PRIVACY_DEFAULTS, togglePrivacy } from '../../../shared/privacy';
import { anAccount } from '../testing/fixtures';
import { openPage } from '../testing/openPage';
import { useTovrin } from './index';

const state = useTovrin.getState;
const ada = anAccount({ signedIn: true, id: 1, email: 'ada@example.org' });
const ben = anAccount({ signedIn: true, id: 2, email: 'ben@example.org' });
const hidden = togglePrivacy(PRIVACY_DEFAULTS, 'level', 'friends');

test('nobody is shown to others as somebody else chose, and everybody as they did', async () => {
  const core = await openPage([], { answers: { account: { get: () => ada } } });
  expect(core.sent('prefs.set')).toEqual([]);
  state().setPrivacy(hidden);
  useTovrin.setState({ account: anAccount() });
  expect(state().privacy).toEqual(PRIVACY_DEFAULTS);
  useTovrin.setState({ account: ben });
  expect(state().privacy).toEqual(PRIVACY_DEFAULTS);
  // Her address is another by now.
  useTovrin.setState({ account: { ...ada, email: 'ada@example.com' } });
  expect(state().privacy).toEqual(hidden);
  state().flushPendingPersist();
  expect(Object.assign({}, ...core.sent('prefs.set').flat())).toMatchObject({ privacy: hidden });
});

test('what a guest has hidden stays hidden when they sign in; the next one begins anew', async () => {
  await openPage();
  state().setPrivacy(hidden);
  useTovrin.setState({ account: ada });
  expect(state().privacy).toEqual(hidden);
  useTovrin.setState({ account: anAccount() });
  useTovrin.setState({ account: ben });
  expect(state().privacy).toEqual(PRIVACY_DEFAULTS);
});

test('while it cannot be read nothing is saved over it', async () => {
  let broken = true;
  const core = await openPage([], {
    answers: {
      prefs: {
        get: () => {
          if (broken) throw new Error('No disk');
          return { privacy: hidden };
        },
      },
    },
  });
  state().setPrivacy(PRIVACY_DEFAULTS);
  state().flushPendingPersist();
  expect(core.sent('prefs.set')).toEqual([]);
  broken = false;
  await state().loadPrivacy();
  expect(state().privacy).toEqual(hidden);
});
