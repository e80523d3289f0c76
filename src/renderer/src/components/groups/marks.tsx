import type { CSSProperties, ReactNode } from 'react';
import { flagEmoji, regionLabel } from '../../../../shared/countries/names';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { Tip } from '../kit/Tip';
import { groupColorHex } from './colors';
import { GroupIcon } from './GroupIcon';
import type { GroupFace, GroupMode, Visibility } from './group';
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

export const GroupModeBadge = ({ mode }: { mode: GroupMode }) => {
  const t = useT();
  const chill = mode === 'chill';
  return (
    <Tip text={t(`groups.mode.${mode}.hint`)}>
      <Mark caps tint={chill ? '#4ade80' : '#fbbf24'}>
        <Icon name={chill ? 'chill' : 'hardcore'} size={12} />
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
