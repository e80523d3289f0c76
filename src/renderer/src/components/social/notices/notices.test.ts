/*
 * Checks the notices without drawing anything: wording, masking, actions, expiry, the joining of
 * pages, the order of the feed and the addresses in mails. Notices are built by `aNotice` around a
 * fixed `NOW`, and the results are compared with the real English catalog, so a changed text there
 * can fail a test here.
 */
import { expect, test } from 'vitest';
import { catalog } from '../../../../../i18n/en/index';
import { translator } from '../../../../../i18n/translate';
import { readReceivedCheers } from '../../../../../shared/cheers';
import { type Notice, readNoticePage, takeNewest } from '../../../store/others/notice';
import { type Filter, feedRows, isRelevant, orderFeed } from './feed';
import { actsOf, isPrivate, kindOf, noticeText } from './kinds';
import { opensDevices, splitAddresses } from './mail/mail';

const t = translator('en', catalog);
const NOW = Date.parse('2026-03-04T12:00:00Z');
/**
 * A negative number gives a time to come: `ago(-1)` is one minute after `NOW`.
 */
const ago = (minutes: number) => new Date(NOW - minutes * 60_000).toISOString();

/**
 * `more` is spread last, so it can replace the id, the time, the read mark or the name.
 */
const aNotice = (type: string, data: object = {}, more: Partial<Notice> = {}): Notice => ({
  ...{ id: 1, type, at: ago(5), read: false, actorName: 'Noa' },
  data: { ...data },
  ...more,
});

// Most rows try data that is missing or odd: no minutes reads as 0, a group name that is a number
// leaves a gap in the sentence, blanks count as nothing. "constructor" makes sure that an
// inherited property is not taken for a type.
test.each([
  ['cheer_reply', { reply_id: 'letsGo' }, "Noa replied to your cheer: Let's go! 🚀"],
  ['cofocus_rejected', { reason: 'longer' }, 'Noa declined and asked for a longer session (0m)'],
  ['cofocus_rejected', { reason: 'busy', minutes: 50 }, 'Noa declined: I’m busy right now'],
  ['cofocus_rejected', {}, 'Noa declined your co-focus invite'],
  ['group_badge', { achievement_ids: ['firstFocus', 'x', 'y'] }, /^Noa earned .+ and 2 more$/],
  ['group_badge', { achievement_ids: ['x', 'firstFocus'], message: ' New! ' }, 'New!'],
  ['group_member_joined', { group_name: 7 }, 'Noa joined  using your invite link'],
  ['coop_group_started', { group_name: '  ' }, 'Noa started an expedition for the group'],
  ['coop_discovered', { category: 'duo', group_name: 'Readers' }, 'Your expedition is complete'],
  ['time_off_offer', { message: ' ' }, 'You have a new notification'],
  ['from_the_future', { message: ' Hello ' }, 'Hello'],
  ['constructor', {}, 'You have a new notification'],
])('%s with %j', (type, data, text) => {
  expect(noticeText(t, aNotice(type, data))).toEqual(typeof text === 'string' ? text : expect.stringMatching(text));
});

test('names of people and subjects of mails can be hidden, those of groups stay', () => {
  const hidden = (notice: Notice) => noticeText(t, notice, () => '••');
  expect(hidden(aNotice('friend_accepted'))).toBe('You and •• are now friends');
  expect(hidden(aNotice('mail_copy', { subject: 'Your code is 123' }))).toBe('We emailed you: ••');
  // The actor of this notice is a group, so its name passes by the mask.
  expect(hidden(aNotice('group_goal_reminder'))).toContain('Noa');
  // Without a name there is nothing to hide, though the type does hide names.
  expect(isPrivate(aNotice('friend_accepted', {}, { actorName: null }))).toBe(false);
});

test.each([
  ['coop_discovered', { category: 'group', group_id: 3 }, { to: 'group', target: { group: 3, at: 'sky' } }],
  ['coop_failed', { category: 'group' }, { to: 'skies', at: undefined }],
  ['coop_failed', { category: 'duo', group_id: 3 }, { to: 'skies', at: 'duo' }],
  ['group_badge', { achievement_ids: ['a'] }, undefined],
  ['time_off_offer', { from: '2026-03-02', to: '2026-03-01' }, undefined],
  ['time_off_offer', { from: '2026-03-01', to: '2026-03-01' }, { to: 'rest' }],
  ['self_report_expiry', { groups: [] }, undefined],
  ['mail_copy', { mail_id: 4 }, { to: 'mail', id: 4 }],
])('%s with %j leads on', (type, data, way) => {
  // Looks at the first action alone. `toMatchObject` allows further fields, so the "rest" row need
  // not repeat the stretch.
  const [act] = actsOf(aNotice(type, data));
  if (way) expect(act?.way).toMatchObject(way);
  else expect(act).toBeUndefined();
});

test('what can only be done for a while is gone afterwards', () => {
  const started = (minutes: number, expiresAt?: string) =>
    isRelevant(aNotice('coop_group_started', { expiresAt }, { at: ago(minutes) }), NOW);
  // Without an end a notice holds for a day, 1440 minutes: 1439 is within, 1441 is not. An end one
  // minute ago beats an age of 5 minutes, and an end one minute ahead beats an age of 2000. "soon"
  // is no time, so the day counts again.
  expect([started(1439), started(1441), started(5, ago(1)), started(2000, ago(-1)), started(5, 'soon')]).toEqual([
    ...[true, false, false],
    ...[true, true],
  ]);
  // Over 62 days old, but of a type that does not perish.
  expect(isRelevant(aNotice('friend_accepted', {}, { at: ago(90_000) }), NOW)).toBe(true);
});

/**
 * Ids run downwards, as the newest comes first: `page(45, 26, true)` holds 20 notices, from 45 to
 * 26.
 */
const page = (from: number, to: number, hasMore: boolean) => ({
  notices: Array.from({ length: from - to + 1 }, (_, nth) => aNotice('friend_accepted', {}, { id: from - nth })),
  hasMore,
});
/**
 * Sums a page up as first id, last id, count and whether there is more.
 */
const span = ({ notices, hasMore }: ReturnType<typeof takeNewest>) => [
  ...[notices[0]?.id, notices.at(-1)?.id],
  ...[notices.length, hasMore],
];

test('the newest page joins what was read, or takes its place where notices would be missing', () => {
  // The pages overlap from 40 to 26, so they join to 45 notices with none twice, and the end that
  // was already reached stays known.
  expect(span(takeNewest(page(40, 1, false), page(45, 26, true)))).toEqual([45, 1, 45, false]);
  // The new page stops at 46 and the old one starts at 40. Joined, 41 to 45 would be missing
  // unnoticed, so the new page stands alone.
  expect(span(takeNewest(page(40, 1, false), page(65, 46, true)))).toEqual([65, 46, 20, true]);
  // One shared notice, 5, is enough to show that there is no gap.
  expect(span(takeNewest(page(5, 1, false), page(24, 5, true)))).toEqual([24, 1, 24, true]);
  // Just the last entry has both a usable id and a usable time. `has_more` has to be a real
  // `true`, so 1 counts as no.
  const spoiled = { notifications: [null, { id: 'x' }, { id: 2, at: 'never' }, { id: 3, at: ago(1) }], has_more: 1 };
  expect(span(readNoticePage(spoiled))).toEqual([3, 3, 1, false]);
});

test('new rows come first and keep their place while they are read; one invitation is one row', () => {
  const cheer = { id: 1, from: 'Noa', message_id: 'fun1', at: ago(30) };
  const cheers = readReceivedCheers({ notifications: [{ ...cheer, status: 'ignored' }] });
  const told = [
    aNotice('friend_accepted', {}, { id: 9, at: ago(10), read: true }),
    aNotice('cofocus_started', { invite_id: 4 }, { id: 8, at: ago(20), read: true }),
    aNotice('cofocus_invite', { invite_id: 4 }, { id: 7, at: ago(50) }),
    aNotice('cofocus_invite', {}, { id: 6, at: ago(60) }),
  ];
  // Shared by all calls of `keys` below, as in a feed that stays open, so the order of the
  // expectations matters.
  const frozen = new Map<string, boolean>();
  const keys = (notices: Notice[], filter: Filter = 'all') =>
    orderFeed(feedRows({ cheers, notices, filter, now: NOW }), frozen).map(({ key }) => key);
  // Notices 8 and 7 share an invitation and make the row x4: new because 7 is unread, and dated 20
  // minutes ago by 8. The unread n6 follows at 60 minutes, then the read rows, 10 and 30 minutes
  // old.
  expect(keys(told)).toEqual(['x4', 'n6', 'n9', 'c1']);
  const seen = told.map((notice) => ({ ...notice, read: true }));
  // All are read now, yet the order stays, because `frozen` remembers x4 and n6 as new.
  expect(keys(seen)).toEqual(['x4', 'n6', 'n9', 'c1']);
  expect(keys(seen, 'cofocus')).toEqual(['x4', 'n6']);
  expect(keys(seen, 'cheers')).toEqual(['c1']);
  // A newer notice changes the time of x4 and so its identity in `frozen`: the row is judged
  // afresh and is new again. Notice 6 is cut off by the `slice`.
  const later = aNotice('cofocus_no_show', { invite_id: 4 }, { id: 10, at: ago(1) });
  expect(keys([later, ...seen.slice(0, 3)])).toEqual(['x4', 'n9', 'c1']);
  expect(kindOf('friend_accepted').category).toBe('friends');
});

test('addresses in a mail are found, and those of the page of devices', () => {
  // Every second piece is an address. A closing bracket ends one, and capitals are not recognised
  // here, unlike in `isWebAddress`.
  expect(splitAddresses('See https://a.example/x. (http://b.example) HTTPS://C.EXAMPLE')).toEqual([
    ...['See ', 'https://a.example/x.', ' (', 'http://b.example', ') HTTPS://C.EXAMPLE'],
  ]);
  // Case, blanks around the address, closing slashes and a query make no difference.
  const opens = [
    'tovrin://Settings/devices/?x',
    ' https://any.example/devices/review// ',
    'HTTP://x.example/devices/review?a=1',
  ];
  // In turn: a longer path that merely ends alike, a scheme that is not of the web, an address
  // that cannot be parsed, and a link into the program that leads elsewhere.
  const others = [
    'https://x.example/a/devices/review',
    'ftp://x.example/devices/review',
    'https://',
    'tovrin://g/AB12',
  ];
  expect([...opens, ...others].map(opensDevices)).toEqual([true, true, true, false, false, false, false]);
});
