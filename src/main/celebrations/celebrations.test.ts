/*
 * Drives the celebration lane through the same handlers that a page calls, with fake windows and
 * storage in a folder. Parts attach with the channels that they listen to, the lane is told of
 * events, and the tests read what the page was sent. What was sent but not yet played stays owed,
 * and most tests take away the part, the document, the window, the user or the run to see who gets
 * it next.
 */
import { writeFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import type { FakeWindow } from '../../../test/support/shell';
import { newFolder, startStorage } from '../../../test/support/storage';
import { windowParts } from '../../../test/support/windows';
import { createCelebrations } from './celebrations';

/**
 * A part may list channels on which these tests raise nothing; the last name here simply matches
 * no event.
 */
const DRAWER = ['achievement:unlocked', 'constellation:discovered', 'window:blank'];
const CLIMB = ['streak:extended'];

/** The main window's page as the lane knows it: each load is a new document, and a part of it listens. */
function program(dataFolder = newFolder()) {
  const { windows, main, start } = windowParts();
  const { scope, open: openDocument } = startStorage({ dataFolder });
  const { lane, handlers } = createCelebrations({ openDocument, windows, main, scope });
  let loads = 0;
  const page = (window: FakeWindow) => {
    const { told } = window.page;
    // Each handle keeps the document name of its own load, so an older handle still speaks for the
    // older document after a reload.
    loads += 1;
    const document = `load ${loads}`;
    told.length = 0;
    // Signals that the main page listens, which also makes the lane flush.
    windows.mainIsReady();
    return {
      window,
      /** What it was told since it was last asked. */
      told: () => told.splice(0).map(([, payload]) => payload),
      attach: (host: unknown, channels: unknown) => handlers.attach([host, channels], { page: window.page, document }),
      detach: (host: unknown) => handlers.detach([host], { page: window.page, document }),
      played: (key: unknown) => handlers.played([key], { page: window.page, document }),
    };
  };
  return {
    lane,
    main,
    scope,
    dataFolder,
    open: () => page(start()),
    reload(window: FakeWindow) {
      window.page.reload();
      window.page.finishLoading();
      return page(window);
    },
    newest: (window: unknown) => page(window as FakeWindow),
  };
}

test('what is unlocked before there is a page waits for the part that plays it, and comes once', () => {
  const { lane, open } = program();
  // The repeated `first`, the empty text and the number are dropped, which leaves two
  // celebrations.
  lane.unlocked(['first', 'first', '', 5, 'second']);
  lane.unlocked(['first']);
  const page = open();
  expect(page.told()).toEqual([]);
  page.attach('climb:1', CLIMB);
  // `climb:1` listens to streaks only, so the achievements stay held.
  expect(page.told()).toEqual([]);
  page.attach('drawer:2', DRAWER);
  lane.discovered('2026-03-04');
  lane.discovered('2026-03-04');
  // `second` was handed over but not played, so it still counts as known and is not raised again.
  lane.unlocked(['second']);
  expect(page.told()).toEqual([['first'], ['second'], '2026-03-04']);
  // Once played, the key is forgotten, and the same badge can be raised anew.
  page.played('a:second');
  lane.unlocked(['second']);
  expect(page.told()).toEqual([['second']]);
});

test('a page that loads again gets what it has not played, in the order of the events', () => {
  const { lane, open, reload } = program();
  const page = open();
  page.attach('drawer:1', DRAWER);
  page.attach('climb:2', CLIMB);
  lane.unlocked(['first']);
  lane.discovered('2026-03-04');
  lane.unlocked(['second']);
  // Takes the sky out of what the page owes; the two badges around it remain and come again after
  // the reload.
  page.played('d:2026-03-04');

  page.window.page.reload();
  // Nobody hears it: it must not be sent to the document that is just loading.
  lane.streakExtended({ scope: 'guest', date: '2026-03-04', streak: 3 });
  lane.unlocked(['third']);
  const next = reload(page.window);
  expect(next.told()).toEqual([]);
  next.attach('drawer:1', DRAWER);
  expect(next.told()).toEqual([['first'], ['second'], ['third']]);
  next.attach('climb:2', CLIMB);
  expect(next.told()).toEqual([{ scope: 'guest', date: '2026-03-04', streak: 3 }]);

  // Late words of the old document change nothing for the new one.
  page.detach('drawer:1');
  lane.unlocked(['fourth']);
  expect(next.told()).toEqual([['fourth']]);
});

test('a page that dies or gives way to another window leaves what it owes to the next', () => {
  const { lane, open, reload, main, newest } = program();
  const page = open();
  page.attach('drawer:1', DRAWER);
  lane.unlocked(['first']);
  // The death of the page puts the badge that it never played back among the held ones.
  page.window.page.die();
  const again = reload(page.window);
  again.attach('drawer:1', DRAWER);
  expect(again.told()).toEqual([['first']]);

  let opened: unknown;
  main.onOpen((window) => {
    opened = window;
  });
  main.switchMode('companion');
  const companion = newest(opened);
  companion.attach('drawer:1', DRAWER);
  // The badge is still in the hands of the older window, so raising it again from the stored keys
  // would celebrate it twice.
  expect(companion.told()).toEqual([]);
  // Destroying the older window returns the badge, and the flush that follows gives it to the
  // companion, whose part already listens.
  again.window.destroy();
  expect(companion.told()).toEqual([['first']]);
});

test('a part that goes gives back what no other part plays', () => {
  const { lane, open } = program();
  const page = open();
  page.attach('drawer:1', DRAWER);
  page.attach('skies:2', ['constellation:discovered']);
  lane.unlocked(['first']);
  lane.discovered('2026-03-04');
  page.told();
  // Only the badge goes back: `skies:2` still listens for discoveries, so the sky stays with the
  // page and is not sent twice.
  page.detach('drawer:1');
  // The host is already gone, so a second detach changes nothing.
  page.detach('drawer:1');
  page.attach('drawer:3', DRAWER);
  expect(page.told()).toEqual([['first']]);
});

test('only the newest streak waits', () => {
  const { lane, open } = program();
  lane.streakExtended({ scope: 'guest', date: '2026-03-04', streak: 3 });
  // Replaces the held streak of the same user, so 4 is left and 3 never comes.
  lane.streakExtended({ scope: 'guest', date: '2026-03-05', streak: 4 });
  const page = open();
  page.attach('climb:1', CLIMB);
  // A streak is done once sent, so a second listener does not bring it back.
  page.attach('climb:2', CLIMB);
  expect(page.told()).toEqual([{ scope: 'guest', date: '2026-03-05', streak: 4 }]);
});

test('what the page has played before it was told does not come', () => {
  const { lane, open } = program();
  lane.unlocked(['first']);
  const page = open();
  // No part has attached yet, so the key is removed from the held events and from the stored
  // unseen ones.
  page.played('a:first');
  page.attach('drawer:1', DRAWER);
  expect(page.told()).toEqual([]);
});

test('a celebration belongs to its user; a guest takes it along into an account', () => {
  const { lane, open, scope } = program();
  writeFileSync(scope.resolve('tovrin-tasks.json'), '{"tasks":[]}');
  const page = open();
  const drawer = () => page.attach('drawer:1', DRAWER);
  const leave = () => page.detach('drawer:1');
  drawer();
  lane.unlocked(['first']);
  lane.streakExtended({ scope: 'guest', date: '2026-03-04', streak: 3 });
  expect(page.told()).toEqual([['first']]);
  // Puts the badge back among the held events; the streak is there already, since no part listened
  // for it.
  leave();
  // The guest's held events now belong to this account, so the drawer gets the badge again.
  scope.switchScope('ada@example.org', true);
  drawer();
  expect(page.told()).toEqual([['first']]);
  page.attach('climb:1', CLIMB);
  // The streak names its user in its payload, and that name was rewritten along with the owner.
  expect(page.told()).toEqual([{ scope: scope.currentScope(), date: '2026-03-04', streak: 3 }]);

  scope.switchScope('bob@example.org', true);
  // The same key is new for this user, although the page still holds the badge of the other
  // account.
  lane.unlocked(['first']);
  expect(page.told()).toEqual([['first']]);
  // Two handed events share this key now; the one of the current user is taken as played.
  page.played('a:first');
  // The badge of the first account returns to the held events and is not offered while another
  // user is current.
  leave();
  drawer();
  expect(page.told()).toEqual([]);
  scope.switchScope('ada@example.org', true);
  // The lane does not see a change of user by itself, so it has to be told to hand over again.
  lane.flush();
  expect(page.told()).toEqual([['first']]);
});

test('what was not played waits for its user through restarts, and comes once; of months the latest is left', () => {
  const first = program();
  const restart = () => {
    // The same data folder with a new lane: only the stored keys carry over, not the events in
    // memory.
    const next = program(first.dataFolder);
    const page = next.open();
    return { ...next, page, drawer: () => page.attach('drawer:1', DRAWER) };
  };
  first.lane.unlocked(['first', 'second']);
  first.lane.discovered('2026-03-04');

  const second = restart();
  second.scope.switchScope('ada@example.org', true);
  second.drawer();
  // No tasks file was written here, unlike in the test above, and the guest's celebrations stay
  // with the guest.
  expect(second.page.told()).toEqual([]);
  second.scope.switchScope(null, false);
  second.drawer();
  // The stored keys are read at each attach, but those already handed over are known and do not
  // come twice.
  second.drawer();
  expect(second.page.told()).toEqual([['first'], ['second'], '2026-03-04']);
  second.page.played('a:second');

  const third = restart();
  third.drawer();
  expect(third.page.told()).toEqual([['first'], '2026-03-04']);
  // The stored list holds `first` and the day, so 30 more make 32 keys; the last 20 are `badge 10`
  // to `badge 29`.
  third.lane.unlocked(Array.from({ length: 30 }, (_, n) => `badge ${n}`));
  const fourth = restart();
  fourth.drawer();
  const left = fourth.page.told();
  expect([left.length, left.at(-1)]).toEqual([20, ['badge 29']]);
});

test('a page may say anything', () => {
  const { lane, open } = program();
  const page = open();
  // Neither this call, with a text instead of a list, nor the next, with a number as host,
  // registers a listener.
  page.attach('drawer:1', 'achievement:unlocked');
  page.attach(5, DRAWER);
  lane.unlocked(['first']);
  expect(page.told()).toEqual([]);
  page.attach('drawer:1', DRAWER);
  page.detach(undefined);
  page.played(null);
  lane.unlocked(['second']);
  expect(page.told()).toEqual([['first'], ['second']]);
});
