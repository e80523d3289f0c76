import type { CatalogKey, Translate } from '../../../../i18n/translate';
import type { Day } from '../../../../shared/days';
import { isDay } from '../../../../shared/days';
import { GROUP_BADGES, type GroupCategory } from '../../../../shared/groupBadges';
import { numberFormat } from '../../../../shared/locale';
import { groupDate } from '../../../../shared/months';
import type { AchievementCategory } from '../../../../shared/progression/achievements';
import { clamp, finite, type Id, type Json, text, texts } from '../../../../shared/read';
import type { ThemeId } from '../../start/theme';
import type { IconName } from '../kit/icons';
import { hallPillInk, type Mark, markOf } from './categories';
import type { GlyphName } from './glyphs';
import { medalStep } from './medal';

/** The badges of groups, as pages show them. One that only the service knows is shown in its words. */

/** Each category wears the colours of one that people earn badges in alone. */
const twin = (category: AchievementCategory, icon: IconName) => ({ ...markOf(category), twin: category, icon });

/** In the order in which they are shown. */
const GROUP_CATEGORIES: readonly (Mark & {
  id: GroupCategory;
  glyph: GlyphName;
  twin: AchievementCategory;
})[] = [
  { ...twin('focus', 'focus_time'), id: 'focus', glyph: 'focus' },
  { ...twin('streak', 'streak'), id: 'streak', glyph: 'streak' },
  { ...twin('move', 'calendar'), id: 'days', glyph: 'days' },
  { ...twin('tasks', 'track_discipline'), id: 'goals', glyph: 'goals' },
  { ...twin('skies', 'coop_sky'), id: 'skies', glyph: 'skies' },
  { ...twin('social', 'groups'), id: 'everyone', glyph: 'everyone' },
];

const OTHER: Mark = { icon: 'hall_glory', accent: '#a1a1aa', light: '#52525b', dark: '#a1a1aa' };

/** No group earns them any more, but the summary of an old week may name them. */
const GROUP_RETIRED = [
  'veterans',
  'dailyGoal1',
  'dailyGoal7',
  'dailyGoal30',
  'dailyGoal100',
  'weeklyGoal1',
  'weeklyGoal4',
  'weeklyGoal12',
  'weeklyGoal52',
  'monthlyGoal1',
  'monthlyGoal3',
  'monthlyGoal6',
  'monthlyGoal12',
  'strongWeek',
  'marathonMonth',
];

const BY_ID = new Map(GROUP_BADGES.map((badge) => [badge.id, badge]));
const categoryOf = (id: string) => GROUP_CATEGORIES.find((category) => category.id === id);

const isKnownGroupBadge = (id: string): boolean => BY_ID.has(id);
export const groupMark = (category: string): Mark => categoryOf(category) ?? OTHER;

/** The ink of the category's name on its pill; undefined where its own can be read there. */
export function groupPillInk(category: string, theme: ThemeId): string | undefined {
  const known = categoryOf(category);
  return known && hallPillInk(known.twin, theme);
}

/** The picture that `AchievementIcon` draws for a badge of a group. */
export function groupBadgeArt(id: string) {
  const badge = BY_ID.get(id);
  const category = badge && categoryOf(badge.category);
  if (!badge || !category) return undefined;
  const rungs = GROUP_BADGES.filter((other) => other.category === badge.category).length;
  return { ...category, step: medalStep(badge.tier, rungs) };
}

const titleKey = (id: string) => `groups.ach.${id}.title` as 'groups.ach.firstFocus.title';
const ruleKey = (id: string) => `groups.ach.${id}.rule` as 'groups.ach.firstFocus.rule';

/** A badge of a group's hall, as the service sends it. */
export interface GroupHallBadge {
  id: string;
  category: string;
  /** A `GroupUnit`, or one that is newer than this program. */
  unit: string;
  target: number;
  current: number;
  /** The part of the way that is behind, from 0 to 1. */
  progress: number;
  /** `earned`, `noGoal`, or anything else while it is not earned. */
  state: string;
  earnedOn: Day | null;
  membersAtUnlock: number | null;
  contributorsAtUnlock: number | null;
  /** Shown by a version that does not know the badge. */
  name: string;
  rule: string;
}

type Progress = Extract<CatalogKey, `groups.hall.${'progress' | 'dialog.of'}.${string}`>;

/** How far a badge is, on its card and in its dialog. */
const PROGRESS: Readonly<Record<string, readonly [card: Progress, dialog: Progress]>> = {
  hoursPerMember: ['groups.hall.progress.hours', 'groups.hall.dialog.of.hours'],
  days: ['groups.hall.progress.days', 'groups.hall.dialog.of.days'],
  goalDays: ['groups.hall.progress.days', 'groups.hall.dialog.of.days'],
  expeditions: ['groups.hall.progress.count', 'groups.hall.dialog.of.expeditions'],
};
const COUNTED = ['groups.hall.progress.count', 'groups.hall.dialog.of.count'] as const;

/** All that is said of a badge. */
export interface GroupBadgeView {
  earned: boolean;
  name: string;
  rule: string;
  /** `fraction` is drawn as a bar; null where there is none. */
  card: { text: string; fraction: number | null };
  dialog: { text: string; counts: string | null; fraction: number | null; progress: string | null };
}

interface Setting {
  t: Translate;
  locale: string;
  today: Day;
}

export function groupBadgeDetail(badge: GroupHallBadge, setting: Setting): GroupBadgeView {
  const { t } = setting;
  const known = isKnownGroupBadge(badge.id);
  return {
    earned: badge.state === 'earned',
    name: known ? t(titleKey(badge.id)) : badge.name,
    rule: known ? t(ruleKey(badge.id)) : badge.rule,
    ...(badge.state === 'earned' ? earned(badge, setting) : open(badge, setting)),
  };
}

const numbers = (locale: string) => {
  const { format } = numberFormat(locale, { maximumFractionDigits: 1 });
  return (value: number) => format(finite(value, 0));
};

type Said = Pick<GroupBadgeView, 'card' | 'dialog'>;

function earned(badge: GroupHallBadge, { t, locale, today }: Setting): Said {
  const { earnedOn, membersAtUnlock, contributorsAtUnlock } = badge;
  const day = isDay(earnedOn) ? earnedOn : undefined;
  const date = (withYear: boolean) => day && groupDate(day, locale, withYear);
  const short = date(day?.slice(0, 4) !== today.slice(0, 4));
  const long = date(true);
  const format = numbers(locale);
  let counts: string | null = null;
  if (contributorsAtUnlock !== null) {
    const contributors = format(contributorsAtUnlock);
    counts =
      membersAtUnlock === null
        ? t('groups.hall.dialog.contributorsOnly', { n: contributorsAtUnlock, contributors })
        : t('groups.hall.dialog.counts', { n: membersAtUnlock, members: format(membersAtUnlock), contributors });
  }
  return {
    card: { text: short ?? t('groups.hall.status.earned'), fraction: null },
    dialog: {
      text: long ? t('groups.hall.dialog.earnedOn', { date: long }) : t('groups.hall.status.earned'),
      counts,
      fraction: null,
      progress: null,
    },
  };
}

function open({ state, unit, current, target, progress }: GroupHallBadge, { t, locale }: Setting): Said {
  const still = { counts: null, fraction: null, progress: null };
  if (state === 'noGoal') {
    return {
      card: { text: t('groups.hall.status.noGoal'), fraction: null },
      dialog: { text: t('groups.hall.dialog.noGoal'), ...still },
    };
  }
  const dialog = { text: t('groups.hall.dialog.notEarned'), ...still };
  if (unit === 'bool') return { card: { text: t('groups.hall.status.notYet'), fraction: null }, dialog };
  const format = numbers(locale);
  const way = { n: finite(target, 0), current: format(current), target: format(target) };
  const [card, large] = PROGRESS[unit] ?? COUNTED;
  const fraction = clamp(finite(progress, 0), 0, 1);
  return { card: { text: t(card, way), fraction }, dialog: { ...dialog, fraction, progress: t(large, way) } };
}

/** The name of a category, and how its badges are earned. */
export function groupCategoryWords(category: { id: string; label: string; how: string }, t: Translate) {
  const known = categoryOf(category.id)?.id;
  if (!known) return { label: category.label, how: category.how };
  return { label: t(`groups.ach.cat.${known}`), how: t(`groups.ach.how.${known}`) };
}

/** The feed's words for the notice that a group has earned badges. */
export interface GroupBadgeNotice {
  id: number;
  type: string;
  /** The group's name. */
  actorName: string | null;
  data: Json;
}

export function groupBadgeNotice({ actorName, data }: GroupBadgeNotice, t: Translate): string {
  const [first, ...more] = texts(data.achievement_ids);
  if (!first || !isKnownGroupBadge(first)) return text(data.message).trim() || t('notif.generic');
  const said = { group: actorName ?? '', name: t(titleKey(first)) };
  return more.length > 0 ? t('notif.groupBadgeMore', { ...said, n: more.length }) : t('notif.groupBadge', said);
}

/** The newest notice of a badge of this group, 0 without one: a larger one means that its hall has changed. */
export const newestGroupBadgeNotice = (notices: readonly GroupBadgeNotice[], group: Id): number =>
  Math.max(
    0,
    ...notices.filter(({ type, data }) => type === 'group_badge' && data.group_id === group).map((n) => n.id),
  );

/** `otherwise` names a badge that is not ours. */
export const groupBadgeName = (id: string, otherwise: string, t: Translate): string =>
  isKnownGroupBadge(id) || GROUP_RETIRED.includes(id) ? t(titleKey(id)) : otherwise;

/** The badges of a week; early summaries only have their ids. */
export function weeklyBadgeRows(
  { badges, achievements = [] }: { badges?: readonly { id: string; name: string }[]; achievements?: readonly string[] },
  t: Translate,
) {
  const rows = badges ?? achievements.map((id) => ({ id, name: '' }));
  return rows.map(({ id, name }) => ({ id, name: groupBadgeName(id, name, t) }));
}
