import type { CSSProperties } from 'react';
import { own } from '../../../../shared/read';
import { PATHS } from '../kit/icons';
import { groupColorHex } from './colors';

/** The service keeps these names: they stay, whatever the icons of the program are called. */
const DRAWINGS = {
  book: '<path d="M12 6.8C10.2 5.4 7.6 4.8 4 5v12.6c3.6-.2 6.2.4 8 1.8 1.8-1.4 4.4-2 8-1.8V5c-3.6-.2-6.2.4-8 1.8zM12 6.8v12.6"/>',
  flask: '<path d="M9.5 4h5M10.5 4v5.2l-5 8.2A1.8 1.8 0 0 0 7 20h10a1.8 1.8 0 0 0 1.5-2.6l-5-8.2V4M8.3 14.5h7.4"/>',
  code: '<path d="M8 7.5L3.8 12 8 16.5M16 7.5l4.2 4.5-4.2 4.5M13.3 5.5l-2.6 13"/>',
  globe:
    '<path d="M12 3.7a8.3 8.3 0 1 0 0 16.6 8.3 8.3 0 0 0 0-16.6zM3.8 12h16.4M12 3.7c2.4 2.4 3.6 5.2 3.6 8.3s-1.2 5.9-3.6 8.3c-2.4-2.4-3.6-5.2-3.6-8.3s1.2-5.9 3.6-8.3z"/>',
  pen: PATHS.edit,
  mind: PATHS.track_mind,
  charts: PATHS.charts,
  colours: PATHS.customize,
  coffee: PATHS.coffee,
  moon: PATHS.chill,
  sun: PATHS.time_off,
  leaf: PATHS.growth,
  mountain: PATHS.hardcore,
  flame: PATHS.streak,
  bolt: PATHS.energy,
  weights: PATHS.track_body,
  home: PATHS.home,
  heart: PATHS.heart,
  star: PATHS.star,
  flag: PATHS.commitment,
  crown: PATHS.founder,
  cup: PATHS.hall_glory,
} as const;

export type GroupIconName = keyof typeof DRAWINGS;

/** The icons that a group may choose from, in this order. One that has chosen none wears the first. */
export const GROUP_ICONS = Object.keys(DRAWINGS) as GroupIconName[];

interface GroupIconProps {
  /** One of those, or what another version calls its own. */
  id?: string;
  color?: string;
  size?: number;
}

/** The icon of a group, in the group's colour. */
export const GroupIcon = ({ id = '', color, size = 24 }: GroupIconProps) => (
  <svg
    className="group-icon"
    style={{ '--tint': groupColorHex(color) } as CSSProperties}
    width={size}
    height={size}
    viewBox="0 0 24 24"
    aria-hidden="true"
    // biome-ignore lint/security/noDangerouslySetInnerHtml: the drawings are our own constants.
    dangerouslySetInnerHTML={{ __html: own(DRAWINGS, id) ?? DRAWINGS.book }}
  />
);

/** The same on a ground of its colour. */
export const GroupBadge = ({ icon, color }: { icon?: string; color?: string }) => (
  <span className="group-badge" style={{ '--tint': groupColorHex(color) } as CSSProperties}>
    <GroupIcon id={icon} color={color} size={18} />
  </span>
);
