import { beforeEach, onTestFinished, vi } from 'vitest';
import { cleanup } from 'vitest-browser-react';
import { catalog } from '../../../i18n/en/index';
import { translator } from '../../../i18n/translate';
import { useTovrin } from '../store/index';
import '../styles/index.css';

const address = location.href;

/** As patient as `expect.poll`: a busy machine needs more than the second that it has by itself. */
const { waitFor } = vi;
vi.waitFor = (callback, options = 10_000) => waitFor(callback, options);

beforeEach(() => {
  useTovrin.setState({ t: translator('en', catalog) });
  // The first to be registered runs last: by then nothing of the test follows the store any more.
  onTestFinished(async () => {
    await cleanup();
    history.replaceState(null, '', address);
    // Otherwise they would sign out in the middle of the next test.
    const { account, setAccount } = useTovrin.getState();
    if (account?.signedIn) await setAccount({ ...account, signedIn: false });
    localStorage.clear();
    const { flushPendingPersist, cancelPendingPersist } = useTovrin.getState();
    flushPendingPersist();
    cancelPendingPersist();
    useTovrin.setState(useTovrin.getInitialState(), true);
  });
});
