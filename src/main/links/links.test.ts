/*
 * Follows a link from its arrival to the page that deals with it. Two things are kept apart: the
 * invitation, read with `peek`, and the place to go to, read with `peekNav`; each is cleared by
 * its own call. Time is stopped, so the tests move the clock themselves.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { stopTime } from '../../../test/support/time';
import { from, windowParts } from '../../../test/support/windows';
import { createLinks } from './links';

beforeEach(() => stopTime());

const invitation = (code: string) => ({ kind: 'group-invite', code });
const devices = { kind: 'devices' };

test('a link that comes before any window waits for its page', () => {
  const parts = windowParts();
  const { takeFrom, handlers } = createLinks(parts);
  // The first two arguments lead nowhere. Of the two usable links the earlier one wins, which is
  // why no invitation is found afterwards.
  takeFrom(['--lang=nl', 'tovrin://elsewhere', 'tovrin://settings/devices', 'tovrin://g/AB12']);
  const sender = from(parts.start());
  expect([handlers.peek([], sender), handlers.peekNav([], sender)]).toEqual([null, devices]);
  // Names another kind than the one waiting, so the link to the devices must survive it.
  handlers.clearNav(['group-invite'], sender);
  // Ten minutes: the link is still there at exactly 600,000 ms and gone one millisecond later.
  vi.advanceTimersByTime(600_000);
  expect(handlers.peekNav([], sender)).toEqual(devices);
  vi.advanceTimersByTime(1);
  expect(handlers.peekNav([], sender)).toBeNull();
});

test('a running page is told at once, and its window comes forward', () => {
  const parts = windowParts();
  const { take, handlers } = createLinks(parts);
  const window = parts.start();
  const told = () => window.page.told.filter(([channel]) => String(channel).startsWith('deeplink:'));
  // The second round shows that a newer invitation takes the place of one nobody has cleared.
  for (const code of ['AB12', 'CD34']) {
    window.hide();
    take(`tovrin://g/${code.toLowerCase()}`);
    expect(window.visible).toBe(true);
    expect(told().splice(-2)).toEqual([
      ['deeplink:arrived', invitation(code)],
      ['deeplink:nav', invitation(code)],
    ]);
  }
  // A page that finishes late with the old code must not wipe out the newer invitation.
  handlers.clear(['AB12'], from(window));
  expect(handlers.peek([], from(window))).toEqual(invitation('CD34'));
  handlers.clear(['CD34'], from(window));
  expect(handlers.peek([], from(window))).toBeNull();
  // The welcome may take longer than a link to a page is kept.
  vi.advanceTimersByTime(900_000);
  expect(handlers.peekNav([], from(window))).toEqual(invitation('CD34'));

  window.hide();
  take('tovrin://settings/devices');
  expect([told().at(-1), window.visible]).toEqual([['deeplink:nav', devices], true]);
  handlers.clearNav(['devices'], from(window));
  expect(handlers.peekNav([], from(window))).toBeNull();
});

test('an invitation waits for who is still to be welcomed or to sign up, also in later runs', () => {
  const parts = windowParts();
  parts.settings.saveSettings({ prefs: { onboarded: false } });
  createLinks(parts).takeFrom(['tovrin://g/AB12']);
  const sender = from(parts.start());
  // Each call stands for another run of the program: new links over the same `parts`, started
  // without a link. Whatever it finds must have been kept outside the links object.
  const next = () => {
    const links = createLinks(parts);
    links.takeFrom([]);
    return links.handlers;
  };
  expect([next().peek([], sender), next().peekNav([], sender)]).toEqual([invitation('AB12'), invitation('AB12')]);
  // Once they have been led to it, it only stands there.
  parts.settings.saveSettings({ prefs: { ...parts.settings.getSettings().prefs, onboarded: true } });
  expect([next().peek([], sender), next().peekNav([], sender)]).toEqual([invitation('AB12'), null]);
  next().clear(['AB12'], sender);
  expect(next().peek([], sender)).toBeNull();
});
