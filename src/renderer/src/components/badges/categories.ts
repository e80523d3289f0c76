import { ACHIEVEMENTS, type AchievementCategory } from '../../../../shared/progression/achievements';
import type { ThemeId } from '../../start/theme';
import type { IconName } from '../kit/icons';

/** The marks of a category: its line icon, its colour, and the inks in which that can be read. */
export interface Mark {
  icon: IconName;
  accent: string;
  /** On light ground. */
  light: string;
  /** On dark ground. */
  dark: string;
}

const mark = (icon: IconName, accent: string, light: string, dark = accent): Mark => ({ icon, accent, light, dark });

/** In the order in which they are shown. */
const MARKS: Readonly<Record<AchievementCategory, Mark>> = {
  focus: mark('focus_time', '#f59e0b', '#92400e'),
  tasks: mark('done_circle', '#2dd4bf', '#115e59'),
  sessions: mark('sessions', '#818cf8', '#4338ca', '#a5b4fc'),
  streak: mark('streak', '#fb7185', '#be123c', '#fda4af'),
  hydration: mark('hydrate', '#38bdf8', '#0369a1'),
  move: mark('track_body', '#a3e635', '#3f6212'),
  rest: mark('coffee', '#5eead4', '#134e4a'),
  social: mark('track_social', '#34d399', '#065f46'),
  friends: mark('friends', '#a78bfa', '#6d28d9', '#c4b5fd'),
  groups: mark('groups', '#c084fc', '#7e22ce', '#d8b4fe'),
  commitment: mark('commitment', '#ec4899', '#be185d', '#f9a8d4'),
  bond: mark('track_bond', '#f87171', '#b91c1c', '#fca5a5'),
  skies: mark('constellation', '#93c5fd', '#1d4ed8'),
  cheers: mark('cheer', '#fdba74', '#9a3412'),
  timeoff: mark('time_off', '#38bdf8', '#0369a1'),
  founder: mark('founder', '#fbbf24', '#854d0e'),
};

export const markOf = (category: AchievementCategory): Mark => MARKS[category];

export const ACHIEVEMENT_CATEGORIES = (Object.keys(MARKS) as AchievementCategory[]).map((id) => ({
  id,
  ...markOf(id),
}));

/** A discovered sky is celebrated as a badge is. */
export const DISCOVERY = mark('constellation', '#f6c66b', '#92400e');

/** On the wash of a pill the inks of some themes would be too faint. */
const PILL_INK: Partial<Record<ThemeId, Partial<Record<AchievementCategory, string>>>> = {
  nord: {
    focus: '#fbbf24',
    tasks: '#5eead4',
    sessions: '#c7d2fe',
    streak: '#fecdd3',
    hydration: '#7dd3fc',
    social: '#6ee7b7',
    friends: '#ddd6fe',
    bond: '#fecaca',
    skies: '#bfdbfe',
    cheers: '#fed7aa',
    timeoff: '#7dd3fc',
  },
  dracula: { focus: '#fbbf24', hydration: '#7dd3fc', timeoff: '#7dd3fc' },
  gruvbox: { focus: '#fbbf24', hydration: '#7dd3fc', timeoff: '#7dd3fc' },
  'tovrin-light': { commitment: '#9d174d' },
  solarized: { hydration: '#075985', commitment: '#9d174d', timeoff: '#075985' },
  latte: { streak: '#9f1239', hydration: '#075985', commitment: '#9d174d', timeoff: '#075985' },
};

/** The ink of the category's name on its pill; undefined where its own can be read there. */
export const hallPillInk = (category: AchievementCategory, theme: ThemeId): string | undefined =>
  PILL_INK[theme]?.[category];

const CATEGORY_BY_ID = new Map(ACHIEVEMENTS.map(({ id, category }) => [id, category]));

export const achievementCategoryOf = (id: string): AchievementCategory | null => CATEGORY_BY_ID.get(id) ?? null;

export const isKnownAchievement = (id: string): boolean => CATEGORY_BY_ID.has(id);

/** How many badges these are: a repeated or unknown one does not count. */
export const countKnownEarned = (ids: readonly string[]): number => new Set(ids.filter(isKnownAchievement)).size;
