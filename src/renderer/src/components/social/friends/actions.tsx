import type { Friend } from '../../../store/others/friends';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { Row } from '../../kit/Row';
import { muteLevel } from './mutes';

/**
 * The things that friends do together: a button for each, in the list and on a profile. Each opens a dialog, see
 * `FriendDialog`.
 */
export const TOGETHER = [
  { action: 'cheer', icon: 'cheer', text: 'friends.cheer' },
  { action: 'cofocus', icon: 'cofocus', text: 'cofocus.title' },
  { action: 'sky', icon: 'coop_sky', text: 'coop.askForSky' },
] as const;

/** The actions that concern one person: a row of a menu for each. */
const ABOUT = {
  mute: { icon: 'mute_friend', text: 'friends.mute' },
  remove: { icon: 'remove_friend', text: 'friends.remove' },
  block: { icon: 'block', text: 'friends.block' },
} as const;

export type FriendAction = (typeof TOGETHER)[number]['action'] | keyof typeof ABOUT;

/** Somebody of whom all is known that an action needs. Somebody who is no friend can only be blocked. */
export type Whom = Omit<Friend, 'friendship_id'> & Partial<Pick<Friend, 'friendship_id'>>;

const MUTED = ['', 'text-warning', 'text-danger'];

interface AboutRowProps {
  action: keyof typeof ABOUT;
  whom: Whom;
  /** Another text than the usual one. */
  label?: string;
  danger?: boolean;
  disabled?: boolean;
  onAct: (action: FriendAction) => void;
}

export function AboutRow({ action, whom: { friendship_id: id }, label, danger, disabled, onAct }: AboutRowProps) {
  const t = useT();
  const { icon, text } = ABOUT[action];
  const muted = action === 'mute' && id !== undefined ? MUTED[muteLevel(id)] : undefined;
  return (
    <Row
      icon={<Icon name={icon} size={16} className={muted} />}
      label={label ?? t(text)}
      tint={danger ? 'var(--color-danger)' : undefined}
      disabled={disabled}
      onClick={() => onAct(action)}
    />
  );
}
