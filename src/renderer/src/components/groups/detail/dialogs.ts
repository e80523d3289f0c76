import type { GroupMember } from '../../../store/others/groupDetail';

/** The tabs of the settings. */
export type GroupSettingsTab = 'cosmetics' | 'goals' | 'general' | 'danger';

/**
 * The purpose for which each dialog of a group's page is opened. A question that it asks itself belongs to it, and has
 * no line.
 */
export interface DialogTargets {
  settings: GroupSettingsTab | undefined;
  notifications: undefined;
  leave: undefined;
  addFriend: undefined;
  commitment: undefined;
  selfReport: undefined;
  removeMember: GroupMember;
  profile: GroupMember;
  createSession: undefined;
}
export type DialogName = keyof DialogTargets;

export interface GroupDialogProps<Target = undefined> {
  target: Target;
  /** Stops drawing it. */
  onClose: () => void;
}
