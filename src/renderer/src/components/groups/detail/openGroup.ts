import { createContext, useContext } from 'react';
import type { GroupTab } from '../../../../../shared/stories/destinations';
import type { GroupDetail } from '../../../store/others/groupDetail';
import type { GroupTarget } from '../../../store/places';
import type { DialogName, DialogTargets } from './dialogs';

/** The group that is open, for all that stands on its page: cards of its head, tabs and dialogs. */
export interface OpenGroup {
  detail: GroupDetail;
  /** Owner, or acting as one. */
  isManager: boolean;
  /**
   * The one door for the answer to a change: the group as it is now. It shows only while that group is open, and never
   * opens one; an answer for a user who has gone is dropped.
   */
  takeFresh: (answer: unknown) => void;
  /** Asks the service how the group is now. Never fails. */
  reread: () => Promise<unknown>;

  /** Shows another tab. */
  toTab: (tab: GroupTab) => void;
  /** Opens the dialog, in place of the one that is open. */
  wayTo: <Name extends DialogName>(name: Name) => (target: DialogTargets[Name]) => void;
  /** The user has come for something in it: nothing else opens by itself. */
  isLed: boolean;
  /** The badge that the user was led to. */
  badge?: GroupTarget['badge'];
  /** It has been shown. */
  forgetBadge: () => void;

  /** Back to the list of groups, after the group was left too. */
  back: () => void;
  /** To the timer, after a session was joined. */
  toFocus: () => void;
}

export const OpenGroupContext = createContext<OpenGroup | null>(null);

export function useOpenGroup(): OpenGroup {
  const open = useContext(OpenGroupContext);
  if (!open) throw new Error('Only on the page of a group');
  return open;
}
