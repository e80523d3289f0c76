import type { Json } from '../../../../../shared/read';
import { type GroupMode, PERIODS, type Period, type Visibility } from '../../../store/others/group';
import type { GroupDetail } from '../../../store/others/groupDetail';
import { GROUP_COLORS } from '../colors';
import { GROUP_ICONS } from '../GroupIcon';
import { hoursDraft, minutesTyped } from '../hours';
import type { Run } from '../useRun';
import { ownDraft, ownValue } from './limits';

/** The values that the settings show and change. The service hears of it with a save. */
export interface Drafts {
  name: string;
  profileText: string;
  icon: string;
  iconColor: string;
  /** In hours, as typed; without a goal there is no text. */
  goals: Readonly<Record<Period, string>>;
  mode: GroupMode;
  visibility: Visibility;
  selfReport: boolean;
  allowInvites: boolean;
  allowSessions: boolean;
  region: string;
  linkDays: string;
  linkJoins: string;
}

/** The props of each tab of the settings. All of them change the same drafts. */
export interface SettingsProps {
  drafts: Drafts;
  change: (changed: Partial<Drafts>) => void;
  form: Run;
}

export const seedDrafts = ({ group, goals }: GroupDetail): Drafts => ({
  name: group.name,
  profileText: group.profileText,
  icon: group.icon ?? GROUP_ICONS[0] ?? '',
  iconColor: group.iconColor ?? GROUP_COLORS[0].id,
  goals: {
    daily: hoursDraft(goals.daily.goalMinutes),
    weekly: hoursDraft(goals.weekly.goalMinutes),
    monthly: hoursDraft(goals.monthly.goalMinutes),
  },
  mode: group.mode,
  visibility: group.visibility,
  selfReport: group.selfReport,
  allowInvites: group.allowMemberInvites,
  allowSessions: group.allowMemberSessions,
  region: group.region || 'global',
  linkDays: ownDraft(group.inviteLinkExpiryDaysOwn),
  linkJoins: ownDraft(group.inviteLinkMaxJoinsOwn),
});

/** A blank name changes nothing; a blank description is none. */
export const cosmeticsOf = ({ name, icon, iconColor, profileText }: Drafts): Json => ({
  ...(name.trim() && { name: name.trim() }),
  icon,
  icon_color: iconColor,
  profile_text: profileText.trim() || null,
});

/** A locked goal is not sent: it would be refused, and the others with it. */
export const goalsOf = ({ goals }: Drafts, saved: GroupDetail['goals']): Json =>
  Object.fromEntries(
    PERIODS.filter((period) => saved[period].editable).map((period) => [
      `goal_${period}_minutes`,
      minutesTyped(goals[period]),
    ]),
  );

export function generalOf(drafts: Drafts): Json {
  const isPublic = drafts.visibility === 'public';
  return {
    visibility: drafts.visibility,
    mode: drafts.mode,
    self_report: !isPublic && drafts.selfReport,
    allow_member_invites: drafts.allowInvites,
    allow_member_sessions: drafts.allowSessions,
    region: isPublic ? drafts.region : 'global',
    invite_link_expiry_days: ownValue(drafts.linkDays),
    invite_link_max_joins: ownValue(drafts.linkJoins),
  };
}

/** The reason to ask before such a save: of two reasons the one that cannot be undone. */
export function riskOf({ group }: GroupDetail, { visibility, mode }: Drafts): 'public' | 'hardcore' | undefined {
  if (group.selfReport && visibility === 'public') return 'public';
  return group.mode === 'chill' && mode === 'hardcore' ? 'hardcore' : undefined;
}
