import { afterEach } from 'vitest';
import { useTovrin } from '../store/index';
import '../styles/index.css';

const address = location.href;

afterEach(() => {
  history.replaceState(null, '', address);
  useTovrin.setState(useTovrin.getInitialState(), true);
});
