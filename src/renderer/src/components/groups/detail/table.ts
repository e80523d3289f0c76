import type { ComponentType } from 'react';
import type { Id } from '../../../../../shared/read';
import type { GroupTab } from '../../../../../shared/stories/destinations';
import type { GroupMode } from '../../../store/others/group';
import { ChartsTab, GroupCharts } from '../charts/GroupCharts';
import { CommitDialog } from '../commitment/CommitDialog';
import { CommitmentCard } from '../commitment/CommitmentCard';
import { GoalCards } from '../goals/GoalCards';
import { HallTab, PublicHall } from '../hall/GroupHall';
import { AddFriend } from '../invite/AddFriend';
import { InviteRow } from '../invite/InviteRow';
import { MemberProfile, RemoveMember } from '../members/dialogs';
import { MembersTab } from '../members/MembersTab';
import { SelfReport } from '../report/SelfReport';
import { CreateSession } from '../sessions/CreateSession';
import { SessionsTab } from '../sessions/SessionsTab';
import { NotificationsDialog } from '../settings/NotificationsDialog';
import { SettingsDialog } from '../settings/SettingsDialog';
import type { DialogName, DialogTargets, GroupDialogProps } from './dialogs';
import { GroupSky } from './GroupSky';
import { LeaveDialog } from './LeaveDialog';

/**
 * All that the page of a group is made of, one line for each. Everything in it finds the group with `useOpenGroup`, does
 * what the user asks with `useRun`, and holds its own state, which goes with it; `useKept` is for what has to outlive it.
 */

/** The cards of its head, below its name, in their order: how to invite, its goals, the user's commitment. */
export const HEAD: readonly ComponentType[] = [InviteRow, GoalCards, CommitmentCard];

/** Its tabs; their order is that of `GROUP_TABS`. */
export const TABS: { readonly [Tab in GroupTab]: ComponentType } = {
  members: MembersTab,
  sessions: SessionsTab,
  sky: GroupSky,
  charts: ChartsTab,
  achievements: HallTab,
};

/** The views that a public group also shows to people who only look into it. These find no open group. */
export const PUBLIC_VIEWS: {
  readonly [Tab in GroupTab & ('charts' | 'achievements')]: ComponentType<{ id: Id; mode: GroupMode }>;
} = {
  charts: GroupCharts,
  achievements: PublicHall,
};

/** Its dialogs; their purposes stand in `dialogs.ts`. */
export const DIALOGS: { readonly [Name in DialogName]: ComponentType<GroupDialogProps<DialogTargets[Name]>> } = {
  settings: SettingsDialog,
  notifications: NotificationsDialog,
  leave: LeaveDialog,
  addFriend: AddFriend,
  commitment: CommitDialog,
  selfReport: SelfReport,
  removeMember: RemoveMember,
  profile: MemberProfile,
  createSession: CreateSession,
};
