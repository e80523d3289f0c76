import { afterEach, beforeEach } from 'vitest';
import { catalog } from '../../../i18n/en/index';
import { translator } from '../../../i18n/translate';
import { useTovrin } from '../store/index';
import '../styles/index.css';

const address = location.href;

beforeEach(() => {
  useTovrin.setState({ t: translator('en', catalog) });
});

afterEach(() => {
  history.replaceState(null, '', address);
  localStorage.clear();
  useTovrin.getState().cancelPendingPersist();
  useTovrin.setState(useTovrin.getInitialState(), true);
});
