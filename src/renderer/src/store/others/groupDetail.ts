import { type PetLook, readPetLook } from '../../../../shared/pet/look';
import {
  count,
  finite,
  flag,
  type Id,
  isRecord,
  list,
  number,
  readId,
  record,
  text,
  word,
} from '../../../../shared/read';
import { notAnswered, readingsOf } from '../reading';
import { type GroupFace, isSet, readFace } from './group';

/** A group as its members see it. Every operation that changes something of a group answers with it as it is then. */
export interface GroupDetail {
  readonly group: GroupInside;
  /** In the service's order. */
  readonly members: readonly GroupMember[];
  readonly goals: Readonly<Record<'daily' | 'weekly' | 'monthly', GroupGoal>>;
}

export interface GroupInside extends GroupFace {
  /** Most members that it may have now, and what it may have in each visibility. */
  readonly memberCap: number;
  readonly privateCap: number;
  readonly publicCap: number;
  /** The user owns it. */
  readonly isOwner: boolean;
  /** The member who acts as its owner while that one is on time off. */
  readonly actingOwner?: Id;
  /** The member who gets the group when the owner leaves; the earliest one where nobody is chosen. */
  readonly fallbackOwnerId?: Id;
  /** The user may share the code and the link, and invite friends. */
  readonly canInvite: boolean;
  readonly canDeleteGroup: boolean;

  readonly joinCode?: string;
  readonly inviteLink?: string;
  /** "expired" or "exhausted" while it does not work. */
  readonly inviteLinkState?: string;
  /** Without one it works for ever. */
  readonly inviteLinkExpiresAt?: string;
  /** How many have joined with it. */
  readonly inviteLinkJoins: number;
  /** The group's own limits follow the service's where they are undefined; 0 is no limit. */
  readonly inviteLinkExpiryDaysOwn?: number;
  readonly inviteLinkExpiryDaysDefault: number;
  readonly inviteLinkMaxJoinsOwn?: number;
  readonly inviteLinkMaxJoinsDefault: number;

  /** Members say by hand how long they have focused. */
  readonly selfReport: boolean;
  readonly profileText: string;
  readonly allowMemberInvites: boolean;
  readonly allowMemberSessions: boolean;
  /** The user's own. */
  readonly commitment: GroupCommitment;
  readonly commitmentSummary?: CommitmentSummary;
  readonly notifications: GroupNotifications;
}

/** Of all members who have committed themselves. */
interface CommitmentSummary {
  readonly committed: number;
  readonly dailyCommitted: number;
  readonly weeklyMinutesTotal: number;
  readonly dailyMinutesTotal: number;
}

/** The news of this group that the user wants to hear. */
export interface GroupNotifications {
  readonly weeklySummaryApp: boolean;
  readonly weeklySummaryEmail: boolean;
  readonly achievementApp: boolean;
  readonly achievementEmail: boolean;
  readonly memberJoinedApp: boolean;
  readonly coopApp: boolean;
  readonly coopEmail: boolean;
}

export interface GroupMember {
  /** The person's. */
  readonly id: Id;
  readonly name: string;
  readonly pet?: PetLook;
  readonly isOwner: boolean;
  readonly online: boolean;
  readonly inFocus: boolean;
  /** On time off today: listed apart, without figures. */
  readonly timeOff: boolean;
  /** The owner may remove them all the same. */
  readonly restRemovable: boolean;
  readonly joinedAt: string;
  /** Minutes of focus in the group. */
  readonly daily: number;
  readonly weekly: number;
  readonly monthly: number;
  readonly allTime: number;
  /** Days with any. */
  readonly activeDays: number;
  /** Only of those who show it. */
  readonly commitment?: Pick<
    GroupCommitment,
    'dailyMinutes' | 'weeklyMinutes' | 'actualDailyMinutes' | 'actualWeeklyMinutes'
  >;
}

export interface GroupGoal {
  /** 0 without a goal. */
  readonly goalMinutes: number;
  readonly currentMinutes: number;
  /** The user's part of them. */
  readonly myMinutes: number;
  /** How many such periods have reached their goal. */
  readonly reached: number;
  readonly periodEndsAt: string;
  readonly editable: boolean;
  readonly editableAgainAt: string;
}

/** The user's promise to themselves for this week. */
export interface GroupCommitment {
  /** 0 without a target. */
  readonly dailyMinutes: number;
  readonly weeklyMinutes: number;
  readonly actualDailyMinutes: number;
  readonly actualWeeklyMinutes: number;
  readonly weekEndsAt: string;
  /** It cannot change before the week ends. */
  readonly locked: boolean;
  /** The user has been asked for it this week. */
  readonly asked: boolean;
  readonly showToMembers: boolean;
  readonly appReminder: boolean;
  readonly emailReminder: boolean;
  /** The account has an address to write to. */
  readonly hasEmail: boolean;
  readonly history?: CommitmentHistory;
}

export interface CommitmentHistory {
  readonly hasHistory: boolean;
  readonly daysReached: number;
  readonly weeksReached: number;
  readonly daily: readonly { date: string; commitment: number; actual: number }[];
  readonly weekly: readonly { weekStart: string; commitment: number; actual: number }[];
}

const readTargets = (value: unknown) => {
  const said = record(value);
  return {
    dailyMinutes: count(said.dailyMinutes),
    weeklyMinutes: count(said.weeklyMinutes),
    actualDailyMinutes: count(said.actualDailyMinutes),
    actualWeeklyMinutes: count(said.actualWeeklyMinutes),
  };
};

function readHistory(value: unknown): CommitmentHistory | undefined {
  if (!isRecord(value)) return undefined;
  const kept = (entry: unknown) => {
    const { commitment, actual } = record(entry);
    return { commitment: count(commitment), actual: count(actual) };
  };
  return {
    hasHistory: isSet(value.hasHistory),
    daysReached: count(value.daysReached),
    weeksReached: count(value.weeksReached),
    daily: list(value.daily, (day) => ({ date: text(record(day).date), ...kept(day) })),
    weekly: list(value.weekly, (week) => ({ weekStart: text(record(week).weekStart), ...kept(week) })),
  };
}

function readCommitment(value: unknown): GroupCommitment {
  const said = record(value);
  return {
    ...readTargets(said),
    weekEndsAt: text(said.weekEndsAt),
    locked: isSet(said.locked),
    asked: isSet(said.asked),
    showToMembers: isSet(said.showToMembers),
    appReminder: isSet(said.appReminder),
    emailReminder: isSet(said.emailReminder),
    hasEmail: isSet(said.hasEmail),
    history: readHistory(said.history),
  };
}

function readSummary(value: unknown): CommitmentSummary | undefined {
  if (!isRecord(value)) return undefined;
  return {
    committed: count(value.committed),
    dailyCommitted: count(value.dailyCommitted),
    weeklyMinutesTotal: count(value.weeklyMinutesTotal),
    dailyMinutesTotal: count(value.dailyMinutesTotal),
  };
}

function readNotifications(value: unknown): GroupNotifications {
  const said = record(value);
  return {
    weeklySummaryApp: isSet(said.weeklySummaryApp),
    weeklySummaryEmail: isSet(said.weeklySummaryEmail),
    achievementApp: isSet(said.achievementApp),
    achievementEmail: isSet(said.achievementEmail),
    // Older services don't send these.
    memberJoinedApp: flag(said.memberJoinedApp) ?? true,
    coopApp: flag(said.coopApp) ?? true,
    coopEmail: isSet(said.coopEmail),
  };
}

function readMember(value: unknown): GroupMember | undefined {
  const said = record(value);
  const id = readId(said.id);
  if (id === undefined) return undefined;
  return {
    id,
    name: text(said.name),
    pet: readPetLook(said.pet),
    isOwner: isSet(said.isOwner),
    online: isSet(said.online),
    inFocus: isSet(said.inFocus),
    timeOff: isSet(said.timeOff),
    restRemovable: isSet(said.restRemovable),
    joinedAt: text(said.joinedAt),
    daily: count(said.daily),
    weekly: count(said.weekly),
    monthly: count(said.monthly),
    allTime: count(said.allTime),
    activeDays: count(said.activeDays),
    commitment: isRecord(said.commitment) ? readTargets(said.commitment) : undefined,
  };
}

function readGoal(value: unknown): GroupGoal {
  const said = record(value);
  const currentMinutes = count(said.currentMinutes);
  return {
    goalMinutes: count(said.goalMinutes),
    currentMinutes,
    myMinutes: Math.min(currentMinutes, count(said.myMinutes)),
    reached: count(said.reached),
    periodEndsAt: text(said.periodEndsAt),
    editable: isSet(said.editable),
    editableAgainAt: text(said.editableAgainAt),
  };
}

/** Undefined for what is no group at all. */
export function readDetail(answer: unknown): GroupDetail | undefined {
  const { group, members, goals } = record(answer);
  const said = record(group);
  const face = readFace(said);
  if (!face) return undefined;
  const { daily, weekly, monthly } = record(goals);
  return {
    group: {
      ...face,
      memberCap: count(said.memberCap),
      privateCap: count(said.privateCap),
      publicCap: count(said.publicCap),
      isOwner: isSet(said.isOwner),
      actingOwner: readId(said.actingOwner),
      fallbackOwnerId: readId(said.fallbackOwnerId),
      canInvite: isSet(said.canInvite),
      canDeleteGroup: isSet(said.canDeleteGroup),
      joinCode: word(said.joinCode),
      inviteLink: word(said.inviteLink),
      inviteLinkState: word(said.inviteLinkState),
      inviteLinkExpiresAt: word(said.inviteLinkExpiresAt),
      inviteLinkJoins: count(said.inviteLinkJoins),
      inviteLinkExpiryDaysOwn: number(said.inviteLinkExpiryDaysOwn),
      inviteLinkExpiryDaysDefault: finite(said.inviteLinkExpiryDaysDefault, 0),
      inviteLinkMaxJoinsOwn: number(said.inviteLinkMaxJoinsOwn),
      inviteLinkMaxJoinsDefault: finite(said.inviteLinkMaxJoinsDefault, 0),
      selfReport: isSet(said.selfReport),
      profileText: text(said.profileText),
      allowMemberInvites: isSet(said.allowMemberInvites),
      allowMemberSessions: isSet(said.allowMemberSessions),
      commitment: readCommitment(said.commitment),
      commitmentSummary: readSummary(said.commitmentSummary),
      notifications: readNotifications(said.notifications),
    },
    members: list(members, readMember),
    goals: { daily: readGoal(daily), weekly: readGoal(weekly), monthly: readGoal(monthly) },
  };
}

/**
 * Each group's, as it was last heard of. The answer to a change goes in by its `take`: then nothing that was asked
 * before it counts. Which group is shown, and whether any, is not decided here.
 */
export const detailOf = readingsOf(async (id) => {
  const detail = readDetail(await window.api.groups.show(id));
  if (!detail) throw notAnswered();
  return detail;
});

/** Owner, or acting as one while that one is on time off. */
export const manages = ({ isOwner, actingOwner }: GroupInside, userId: Id | null | undefined): boolean =>
  isOwner || (actingOwner !== undefined && actingOwner === userId);

/** Whether the user may remove them. An acting owner removes nobody. */
export const canRemoveMember = (isOwnerViewer: boolean, { isOwner, timeOff, restRemovable }: GroupMember): boolean =>
  isOwnerViewer && !isOwner && (!timeOff || restRemovable);

/** Asks the service itself, past what the core has kept. Never fails. */
export async function rereadDetail(id: Id): Promise<void> {
  await window.api.social.invalidate([`group:${id}`]).catch(() => undefined);
  await detailOf(id).refresh();
}
