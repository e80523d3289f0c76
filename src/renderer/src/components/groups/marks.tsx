import type { CSSProperties, ReactNode } from 'react';
import { flagEmoji, regionLabel } from '../../../../shared/countries/names';
import { useTovrin } from '../../store/index';
import type { GroupFace, GroupMode, Visibility } from '../../store/others/group';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { Tip } from '../kit/Tip';
import { groupColorHex } from './colors';
import { GroupIcon } from './GroupIcon';
import { Lamp } from './Lamp';

interface MarkProps {
  tint: string;
  /** In capitals, for what a group is. */
  caps?: boolean;
  children: ReactNode;
}

/** A word on a ground of its colour. */
export const Mark = ({ tint, caps, children }: MarkProps) => (
  <span className={`chip group-mark ${caps ? 'is-caps' : ''}`} style={{ '--tint': tint } as CSSProperties}>
    {children}
  </span>
);

interface GroupModeBadgeProps {
  mode: GroupMode;
  /** Larger on the page of the group. */
  size?: 'sm' | 'md';
}

export const GroupModeBadge = ({ mode, size = 'sm' }: GroupModeBadgeProps) => {
  const t = useT();
  const chill = mode === 'chill';
  return (
    <Tip text={t(`groups.mode.${mode}.hint`)}>
      <Mark caps tint={chill ? '#4ade80' : '#fbbf24'}>
        <Icon name={chill ? 'chill' : 'hardcore'} size={size === 'md' ? 14 : 12} />
        <span>{t(`groups.mode.${mode}`)}</span>
      </Mark>
    </Tip>
  );
};

export const VisibilityMark = ({ visibility }: { visibility: Visibility }) => {
  const t = useT();
  return (
    <Mark caps tint={visibility === 'private' ? '#f87171' : '#60a5fa'}>
      <span>{t(`groups.visibility.${visibility}`)}</span>
    </Mark>
  );
};

const isCountry = (region: string) => /^[A-Z]{2}$/.test(region);

/** Where a public group is at home. */
export function RegionMark({ region }: { region: string }) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  return (
    <span className="group-region">
      {isCountry(region) ? flagEmoji(region) : '🌍'} {regionLabel(t, lang, region)}
    </span>
  );
}

interface GroupTileProps extends Pick<GroupFace, 'icon' | 'iconColor'> {
  size?: number;
  /** Members focus now. */
  lit: boolean;
}

/** The icon of a group on a ground of its colour. */
export const GroupTile = ({ icon, iconColor, size = 22, lit }: GroupTileProps) => (
  <span className="group-tile" style={{ '--tint': groupColorHex(iconColor) } as CSSProperties}>
    <GroupIcon id={icon} color={iconColor} size={size} />
    {lit && <Lamp />}
  </span>
);

const MEDALS = [
  ['#ffe08a', '#e0a02c'],
  ['#eceef6', '#a3a9c0'],
  ['#f3bd94', '#b8743f'],
] as const;

/** The place of a member among the first; the others have a number. Drawn, since each system has other medals. */
export function PlaceMark({ place }: { place: number }) {
  const [light, deep] = MEDALS[place - 1] ?? [];
  if (!light) return <span className="group-place">{place}</span>;
  return (
    <svg className="group-place" width="20" height="22" viewBox="0 0 20 22" role="img" aria-label={String(place)}>
      <path d="M5 1h4l3 7H8zM15 1h-4L8 8h4z" fill="var(--color-indigo-400)" />
      <circle cx="10" cy="14" r="7.2" fill={deep} />
      <circle cx="9.6" cy="13.5" r="6.2" fill={light} />
      <text x="9.7" y="16.9" textAnchor="middle" fontSize="9" fontWeight="700" fill="#4a3320">
        {place}
      </text>
    </svg>
  );
}
