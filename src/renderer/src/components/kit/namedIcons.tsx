/*
 * Gives drawings that can be written as tags of their own. Nearly all are one line: a fixed name
 * and a default size go to Icon, and the caller's props are spread after them, so the place of use
 * has the last word. Volume chooses its name by a level instead, and ArrowUp draws its own svg
 * without Icon. Nothing here keeps state: props go in and an element comes out.
 */
import type { ComponentProps } from 'react';
import { Icon } from './Icon';

/**
 * The name is left out because the props are spread after it: one that got through would win over
 * the fixed name.
 */
type Props = Omit<ComponentProps<typeof Icon>, 'name'>;

/**
 * Draws at 16 without a size, and at 12 with a size of 12. A size passed as undefined counts as
 * passed: it replaces the 16 and leaves the choice to Icon. The same holds for the constants down
 * to SkipBack, some of which start at 14.
 */
export const ChevronRight = (props: Props) => <Icon name="chevron_right" size={16} {...props} />;
export const ChevronLeft = (props: Props) => <Icon name="chevron_left" size={16} {...props} />;
export const ChevronDown = (props: Props) => <Icon name="chevron_down" size={16} {...props} />;
/**
 * The string is what Icon goes by, and it need not resemble the component: ArrowLeft asks for
 * back, Hourglass for unsorted_bank, Wind for breathe. Either can be renamed without the other.
 */
export const ArrowLeft = (props: Props) => <Icon name="back" size={16} {...props} />;
export const ArrowRightOnRectangle = (props: Props) => <Icon name="logout" size={16} {...props} />;
export const ArrowPath = (props: Props) => <Icon name="refresh" size={16} {...props} />;
export const Plus = (props: Props) => <Icon name="add" size={16} {...props} />;
export const XMark = (props: Props) => <Icon name="close" size={16} {...props} />;
export const Check = (props: Props) => <Icon name="check" size={16} {...props} />;
export const Circle = (props: Props) => <Icon name="todo_circle" size={16} {...props} />;
export const Pencil = (props: Props) => <Icon name="edit" size={16} {...props} />;
export const Trash = (props: Props) => <Icon name="delete" size={16} {...props} />;
export const DocumentDuplicate = (props: Props) => <Icon name="duplicate" size={16} {...props} />;
export const Archive = (props: Props) => <Icon name="archive" size={16} {...props} />;
export const Download = (props: Props) => <Icon name="download" size={16} {...props} />;
export const LinkSlash = (props: Props) => <Icon name="unlink" size={16} {...props} />;
export const GripDots = (props: Props) => <Icon name="drag" size={14} {...props} />;
export const EllipsisVertical = (props: Props) => <Icon name="more" size={16} {...props} />;
export const Bars3 = (props: Props) => <Icon name="menu" size={14} {...props} />;
export const Clock = (props: Props) => <Icon name="clock_time" size={16} {...props} />;
export const Hourglass = (props: Props) => <Icon name="unsorted_bank" size={16} {...props} />;
export const Folder = (props: Props) => <Icon name="projects" size={16} {...props} />;
export const Tag = (props: Props) => <Icon name="tags" size={16} {...props} />;
export const Star = (props: Props) => <Icon name="star" size={16} {...props} />;
export const Heart = (props: Props) => <Icon name="heart" size={16} {...props} />;
export const Lock = (props: Props) => <Icon name="lock" size={16} {...props} />;
export const Fire = (props: Props) => <Icon name="streak" size={16} {...props} />;
export const Snowflake = (props: Props) => <Icon name="streak_freeze" size={16} {...props} />;
export const Trophy = (props: Props) => <Icon name="hall_glory" size={16} {...props} />;
export const Sparkles = (props: Props) => <Icon name="ai" size={16} {...props} />;
export const Cpu = (props: Props) => <Icon name="rule_based" size={16} {...props} />;
export const Bolt = (props: Props) => <Icon name="energy" size={16} {...props} />;
export const Battery = (props: Props) => <Icon name="battery" size={16} {...props} />;
export const Dumbbell = (props: Props) => <Icon name="track_body" size={16} {...props} />;
export const Leaf = (props: Props) => <Icon name="growth" size={16} {...props} />;
export const Coffee = (props: Props) => <Icon name="coffee" size={16} {...props} />;
export const Droplet = (props: Props) => <Icon name="hydrate" size={16} {...props} />;
export const Wind = (props: Props) => <Icon name="breathe" size={16} {...props} />;
export const User = (props: Props) => <Icon name="account" size={16} {...props} />;
export const UserGroup = (props: Props) => <Icon name="groups" size={16} {...props} />;
export const UserPlus = (props: Props) => <Icon name="add_friend" size={16} {...props} />;
export const UserMinus = (props: Props) => <Icon name="remove_friend" size={16} {...props} />;
export const NoSymbol = (props: Props) => <Icon name="block" size={16} {...props} />;
export const ThumbsUp = (props: Props) => <Icon name="thumbs_up" size={16} {...props} />;
export const HandRaised = (props: Props) => <Icon name="cheer" size={16} {...props} />;
export const CoFocus = (props: Props) => <Icon name="cofocus" size={14} {...props} />;
export const Bell = (props: Props) => <Icon name="notifications" size={16} {...props} />;
export const BellSlash = (props: Props) => <Icon name="mute_friend" size={16} {...props} />;
export const Cog = (props: Props) => <Icon name="settings" size={16} {...props} />;
export const ChartBar = (props: Props) => <Icon name="charts" size={16} {...props} />;
export const Palette = (props: Props) => <Icon name="customize" size={16} {...props} />;
export const Grid2x2 = (props: Props) => <Icon name="grid" size={16} {...props} />;
export const Eye = (props: Props) => <Icon name="eye" size={16} {...props} />;
export const Images = (props: Props) => <Icon name="gallery" size={16} {...props} />;
export const FeedbackThumb = (props: Props) => <Icon name="feedback" size={14} {...props} />;
export const ArrowsPointingIn = (props: Props) => <Icon name="fullscreen_exit" size={16} {...props} />;
/**
 * Starts at 14 where Pause starts at 16, so a button that swaps the two has to pass a size to keep
 * them alike.
 */
export const Play = (props: Props) => <Icon name="focus_now" size={14} {...props} />;
export const Pause = (props: Props) => <Icon name="pause" size={16} {...props} />;
export const Note = (props: Props) => <Icon name="music" size={16} {...props} />;
export const MusicOff = (props: Props) => <Icon name="music_off" size={16} {...props} />;
export const Repeat = (props: Props) => <Icon name="repeat_track" size={16} {...props} />;
export const Shuffle = (props: Props) => <Icon name="shuffle" size={16} {...props} />;
export const Pin = (props: Props) => <Icon name="pin" size={16} {...props} />;
export const SkipForward = (props: Props) => <Icon name="skip_forward" size={14} {...props} />;
export const SkipBack = (props: Props) => <Icon name="skip_back" size={14} {...props} />;

/**
 * The place in the list is the level, from 0 to 3, so the order matters. The names stay literal
 * types through as const.
 */
const SPEAKERS = ['mute', 'volume_low', 'volume_mid', 'volume'] as const;
/**
 * Level 0 gives mute, 2 gives volume_mid, and none given counts as 3. What is not in the list,
 * such as 4, -1 or 0.5, falls back to the full volume, so a loudness between 0 and 1 has to be
 * turned into a level first. Here the rest is spread first, and a size of undefined still becomes
 * 16.
 */
export const Volume = ({ level = 3, size = 16, ...rest }: Props & { level?: number }) => (
  <Icon {...rest} name={SPEAKERS[level] ?? 'volume'} size={size} />
);

/**
 * Only what is listed here reaches the svg, as nothing is spread onto it; a click handler belongs
 * on the element around it.
 */
interface ArrowUpProps {
  /**
   * Scales the whole drawing, line included: at 16 the stroke of 1.8 in a box of 24 is 1.2 px
   * wide.
   */
  size?: number;
  className?: string;
  /**
   * Makes the arrow an image with this as its accessible name. Without it, or with an empty one,
   * the arrow is hidden from screen readers, so a button that holds nothing else needs a label of
   * its own. It is set as aria-label and brings no tooltip.
   */
  title?: string;
}

/** Has a drawing of its own: bolder in its head than the icons of the table. */
export const ArrowUp = ({ size = 16, className, title }: ArrowUpProps) => (
  <svg
    className={className}
    width={size}
    height={size}
    viewBox="0 0 24 24"
    fill="none"
    stroke="currentColor"
    strokeWidth={1.8}
    strokeLinecap="round"
    strokeLinejoin="round"
    role={title ? 'img' : undefined}
    aria-label={title}
    aria-hidden={title ? undefined : true}
  >
    <path d="M12 19V5M5 12l7-7 7 7" />
  </svg>
);
