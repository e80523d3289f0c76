import { expect, test, vi } from 'vitest';
import { windowParts } from '../../../test/support/windows';
import type { BuildFacts } from '../../shell/contract';
import { decideCloses } from './closing';

const usual = {
  hasTray: true,
  closeToTray: true,
  confirmed: false,
  quitting: false,
  running: false,
  platform: 'linux' as BuildFacts['platform'],
};

test.each<[string, Partial<typeof usual>, 'hides' | 'stays' | 'quits' | 'closes']>([
  ['with a tray to come back from', {}, 'hides'],
  ['with a tray, while a focus runs', { running: true }, 'hides'],
  ['before there is a tray', { hasTray: false }, 'quits'],
  ['before there is a tray, while a focus runs', { hasTray: false, running: true }, 'stays'],
  ['with the preference off', { closeToTray: false }, 'quits'],
  ['with the preference off, while a focus runs', { closeToTray: false, running: true }, 'stays'],
  ['after the user agreed to it', { running: true, confirmed: true }, 'quits'],
  ['with the preference off on a Mac', { closeToTray: false, platform: 'darwin' }, 'closes'],
  ['while the program quits', { running: true, quitting: true }, 'closes'],
])('a close %s: the window %s', (_, given, outcome) => {
  const { hasTray, closeToTray, confirmed, quitting, running, platform } = { ...usual, ...given };
  const parts = windowParts({ prefs: { closeToTray } }, { platform });
  decideCloses({
    ...parts,
    ending: { quitting, markQuitting() {}, takeConfirmed: () => confirmed, asksFirst: () => running },
    hasTray: () => hasTray,
  });
  const window = parts.start();
  window.close();
  const seen = window.destroyed ? (parts.shell.did.length ? 'quits' : 'closes') : window.visible ? 'stays' : 'hides';
  expect(seen).toBe(outcome);
});

test('closing a window that was replaced asks nobody', () => {
  const parts = windowParts({ prefs: { closeToTray: true } });
  const asksFirst = vi.fn(() => true);
  const ending = { quitting: false, markQuitting() {}, takeConfirmed: () => false, asksFirst };
  decideCloses({ ...parts, ending, hasTray: () => true });
  const old = parts.start();
  parts.main.switchMode('companion');
  old.close();
  expect(old.destroyed).toBe(true);
  expect([asksFirst.mock.calls, parts.shell.did]).toEqual([[], []]);
});
