/*
 * Pins down the words that badges show: rules, status, progress, dates and notices, for personal
 * badges first and then for those of groups. The real English catalog is used, so a changed phrase
 * there fails here too. Zone and today's date are passed in as fixed values, which keeps the
 * expected days independent of the machine's clock. Small helpers fill in a locked badge, and each
 * case overrides only the fields it is about.
 */
import { expect, test } from 'vitest';
import { catalog } from '../../../../i18n/en/index';
import { translator } from '../../../../i18n/translate';
import { GROUP_BADGES } from '../../../../shared/groupBadges';
import { ACHIEVEMENTS } from '../../../../shared/progression/achievements';
import { type BadgeView, badgeDetail, badgeDetailTexts, lockedPercent, lockedTileCount } from './badgeDetail';
import { countKnownEarned } from './categories';
import { earnedCardDate, formatEarned } from './earned';
import { type GroupHallBadge, groupBadgeArt, groupBadgeDetail, groupBadgeNotice, weeklyBadgeRows } from './groupBadges';

const t = translator('en', catalog);
/**
 * Five hours behind UTC in early March, so 03:05 UTC on the fifth is 10:05pm on the fourth. A day
 * taken from the stamp's text alone would be wrong here.
 */
const ZONE = 'America/New_York';
/** Late on the fourth there. */
const STAMP = '2025-03-05T03:05:00.000Z';

/**
 * The texts come back as a list in the property order of `badgeDetailTexts`: rule, status,
 * progress. The tests below pick by index, so reordering those properties breaks them. An unknown
 * badge stays null.
 */
const said = (id: string, view: Partial<BadgeView> = {}) => {
  const detail = badgeDetail({ id, unlocked: false, unlockedAt: null, current: 0, mode: 'own', ...view }, 'en', ZONE);
  return detail && Object.values(badgeDetailTexts(detail, t));
};

test('a badge says what earns it, and how far it is', () => {
  // A ladder begins in minutes and goes on in hours.
  expect(said('focus1')).toEqual(['Focus for 30 minutes in total.', 'Not earned yet', '0 of 30']);
  // 2599 minutes are 43.32 hours, which would read 43.3 like the goal itself. One step less is
  // expected, so that a badge still short of its goal never looks complete.
  expect(said('focus6', { current: 2599 })).toEqual([
    'Focus for 43.3 hours in total.',
    'Not earned yet',
    '43.2 of 43.3',
  ]);
  expect(said('focus6', { current: 2600 })?.[2]).toBe('43.3 of 43.3');
  // A count below zero is told as 0, and a goal of 1 takes the singular.
  expect(said('sessions1', { current: -4 })).toEqual(['Finish 1 focus session.', 'Not earned yet', '0 of 1']);
  expect(said('tasks5', { current: 1224 })?.[2]).toBe('1,224 of 1,225');
  // Without a known count the progress is left out, not told as 0.
  expect(said('focus6', { current: null })?.slice(1)).toEqual(['Not earned yet', null]);
  expect(said('founding-tester')).toEqual([null, 'Founders only', null]);
  expect(said('no-such-badge')).toBeNull();
  // A text that contains `hall.` would be a catalog key standing where words belong.
  for (const { id } of ACHIEVEMENTS) expect(said(id)?.join()).not.toContain('hall.');
});

test.each([
  [STAMP, 'Achieved on March 4, 2025 at 10:05pm', '4 Mar 2025'],
  ['2026-03-05', 'Achieved on March 5, 2026', '5 Mar'],
  ['2026-03-05Tomorrow', 'Earned', null],
  ['2026-3-5', 'Earned', null],
  [null, 'Earned', null],
])('a badge earned at %s: %s', (unlockedAt, status, tile) => {
  // `2026-03-05Tomorrow` has a T but is no instant, so it is tried as a bare day and fails there
  // too. An earned badge then says just that, without a date.
  expect(said('tasks1', { unlocked: true, unlockedAt })?.[1]).toBe(status);
  expect(said('tasks1', { unlocked: true, unlockedAt, mode: 'profile' })?.[1]).toBe('Earned');
  expect(earnedCardDate(unlockedAt, 'en-US', ZONE, '2026-12-31')).toBe(tile);
});

test('dates are written as the locale writes them; a zone that nobody knows is the own one', () => {
  expect(formatEarned(STAMP, 'de', 'Europe/Berlin')).toEqual({ date: '5. März 2025', time: '4:05' });
  // The fallback is the machine's own zone, where the day may be the fourth or the fifth. Only the
  // year is sure.
  expect(formatEarned(STAMP, 'en', 'Mars/Olympus')?.date).toMatch(/2025$/);
});

test.each([
  ['focusMinutes', 2599, 2600, '43.2h / 43.3h', 99],
  ['focusMinutes', 2600, 2600, '43.3h / 43.3h', 100],
  ['focusMinutes', 150, 2600, '2.5h / 43.3h', 5],
  ['focusMinutes', 95, 2600, '95m / 43.3h', 3],
  ['restMinutes', 1200, 1275, '20h / 21.3h', 94],
  ['tasks', 1224.9, 1225, '1224.9 / 1225', 99],
  ['tasks', -3, 1225, '-3 / 1225', 0],
] as const)('%s: %d of %d is %s', (metric, current, threshold, text, percent) => {
  expect(lockedTileCount(t, metric, current, threshold)).toBe(text);
  // The percentage is rounded down and kept from going below 0: 150 of 2600 is 5.77, told as 5,
  // and 1224.9 of 1225 stays at 99. The text beside it keeps a negative count as it is.
  expect(lockedPercent(current, threshold)).toBe(percent);
});

test('only our badges count, each once', () => {
  expect(countKnownEarned(['focus1', 'focus1', 'no-such-badge', 'founding-tester'])).toBe(2);
});

/**
 * Name and rule differ from the catalog's, so a test can tell whose words were used. `progress`
 * does not follow an overridden `current` or `target`.
 */
const aGroupBadge = (more: Partial<GroupHallBadge>): GroupHallBadge => ({
  id: 'warmingUp',
  category: 'focus',
  unit: 'hoursPerMember',
  target: 1,
  current: 0.4,
  progress: 0.4,
  state: 'locked',
  earnedOn: null,
  membersAtUnlock: null,
  contributorsAtUnlock: null,
  name: 'Theirs',
  rule: 'Do it.',
  ...more,
});

test.each<[Partial<GroupHallBadge>, card: string, dialog: string, more: string | null]>([
  [{}, '0.4 / 1 h', 'Not earned yet', '0.4 of 1 hour'],
  [{ target: 5 }, '0.4 / 5 h', 'Not earned yet', '0.4 of 5 hours'],
  [{ unit: 'days', current: 0 }, '0 / 1 day', 'Not earned yet', '0 of 1 day'],
  [{ unit: 'moons', current: Number.NaN, target: 9 }, '0 / 9', 'Not earned yet', '0 of 9'],
  [{ unit: 'bool' }, 'Not yet', 'Not earned yet', null],
  [{ state: 'noGoal' }, 'No goal set yet', "No goal set yet. The group's owner sets its goals.", null],
  [{ state: 'earned', earnedOn: '2026-03-05' }, '5 Mar', 'The group earned this on 5 Mar 2026', null],
  [
    { state: 'earned', earnedOn: '2025-03-05', membersAtUnlock: 1, contributorsAtUnlock: 1 },
    '5 Mar 2025',
    'The group earned this on 5 Mar 2025',
    '1 member, 1 contributed',
  ],
  [{ state: 'earned', contributorsAtUnlock: 3 }, 'Earned', 'Earned', '3 contributed'],
  [{ state: 'earned', membersAtUnlock: 3 }, 'Earned', 'Earned', null],
])('a group badge with %j says %s', (more, onCard, inDialog, last) => {
  const { card, dialog, name } = groupBadgeDetail(aGroupBadge(more), { t, locale: 'en', today: '2026-12-31' });
  // One column serves both: an open badge leaves `counts` null and an earned one leaves `progress`
  // null. The plural follows the target, so 0.4 of 1 is "hour" and 0.4 of 5 is "hours".
  expect([name, card.text, dialog.text, dialog.progress ?? dialog.counts]).toEqual([
    'Honey Dipper',
    onCard,
    inDialog,
    last,
  ]);
});

test('what only the service knows of groups is told in its words', () => {
  const view = groupBadgeDetail(aGroupBadge({ id: 'new' }), { t, locale: 'en', today: '2026-12-31' });
  expect([view.name, view.rule]).toEqual(['Theirs', 'Do it.']);
  for (const { id } of GROUP_BADGES) {
    const { name, rule } = groupBadgeDetail(aGroupBadge({ id }), { t, locale: 'en', today: '2026-12-31' });
    expect(name + rule).not.toContain('groups.ach');
  }
  const notice = (data: object) =>
    groupBadgeNotice({ id: 1, type: 'group_badge', actorName: 'Night Owls', data: { ...data } }, t);
  // The first badge is named and the rest are counted, so two ids give "1 more".
  expect(notice({ achievement_ids: ['gSky1', 'gSky3'] })).toBe("Night Owls earned Explorer's Pack and 1 more");
  expect(notice({ achievement_ids: ['gSky1'] })).toBe("Night Owls earned Explorer's Pack");
  // A retired badge is not known to the notice, so the service's message is used, trimmed. Without
  // ids and message the generic words remain.
  expect(notice({ achievement_ids: ['veterans'], message: ' Well done ' })).toBe('Well done');
  expect(notice({})).toBe('You have a new notification');
  const badges = [
    { id: 'gSky1', name: '' },
    { id: 'new', name: 'Theirs' },
  ];
  expect(weeklyBadgeRows({ badges }, t).map(({ name }) => name)).toEqual(["Explorer's Pack", 'Theirs']);
  // Here a retired badge does keep its title from the catalog, unlike in the notice. An unknown
  // one has only an id in this form, and its name stays empty.
  expect(weeklyBadgeRows({ achievements: ['dailyGoal7', 'new'] }, t).map(({ name }) => name)).toEqual([
    'Daily Habit',
    '',
  ]);
});

test('every badge of a group has its picture', () => {
  // A badge without art yields undefined, which differs from its category too. Comparing with an
  // empty list makes a failure print the badges concerned.
  expect(GROUP_BADGES.filter(({ id, category }) => groupBadgeArt(id)?.glyph !== category)).toEqual([]);
});
