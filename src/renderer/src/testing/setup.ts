import { beforeEach, onTestFinished } from 'vitest';
import { cleanup } from 'vitest-browser-react';
import { catalog } from '../../../i18n/en/index';
import { translator } from '../../../i18n/translate';
import { callRest } from '../start/firstFrame';
import { useTovrin } from '../store/index';
import '../styles/index.css';
import '../styles/screens.css';

const address = location.href;

// Parts that are loaded on demand wait for no frame of a whole page.
callRest();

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
