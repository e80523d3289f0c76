import type { ReactNode } from 'react';
import { listed } from '../../../../../shared/joined';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { useMask } from '../../kit/mask';
import { Press } from '../../kit/Press';
import { Tip } from '../../kit/Tip';
import { badgeText, type SkyKind } from '../words';

/** The words over and under a sky that is looked at. */

interface ArtBadgeProps {
  kind: SkyKind;
  /** The friend's or the group's. */
  name?: string;
  /** The friend was one for that sky only. */
  stranger?: boolean;
}

/** Whose sky it is, or was. */
export function ArtBadge({ kind, name, stranger }: ArtBadgeProps) {
  const t = useT();
  const mask = useMask();
  const text = badgeText(t, kind, kind === 'duo' ? mask(name) : name, stranger);
  return (
    <Tip text={text} className="sky-badge">
      <span className={`sky-kind is-${kind}`}>{text}</span>
    </Tip>
  );
}

export interface ProfilePin {
  on: boolean;
  onToggle: () => void;
}

interface ProfileEyeProps extends ProfilePin {
  /** On a tile it lies over the picture; on a page it says in words that it is on. */
  surface: 'art' | 'page';
  className?: string;
}

/** Whether a sky is shown on the user's profile. */
export function ProfileEye({ on, onToggle, surface, className = '' }: ProfileEyeProps) {
  const t = useT();
  const label = t(on ? 'constellation.profile.shown' : 'constellation.profile.hidden');
  return (
    <Press
      className={`${surface === 'art' ? 'sky-eye' : 'sky-pin'} ${className}`}
      tip={t(on ? 'constellation.profile.shownTip' : 'constellation.profile.hiddenTip')}
      aria-label={label}
      aria-pressed={on}
      onClick={onToggle}
    >
      <Icon name={on ? 'eye' : 'eye_off'} size={14} />
      {on && surface === 'page' && <span>{label}</span>}
    </Press>
  );
}

interface ArtTitleRowProps {
  title: string;
  as?: 'h1' | 'h2' | 'h3';
  /** Before the title. */
  leading?: ReactNode;
  badge?: ArtBadgeProps;
  pin?: ProfilePin;
  /** After all else. */
  trailing?: ReactNode;
}

export const ArtTitleRow = ({ title, as: Title = 'h2', leading, badge, pin, trailing }: ArtTitleRowProps) => (
  <header className="page-head sky-head">
    {leading}
    <Title className="cut">{title}</Title>
    {badge && <ArtBadge {...badge} />}
    <span className="flex-1" />
    {pin && <ProfileEye {...pin} surface="page" />}
    {trailing}
  </header>
);

export const ArtCaption = ({ label, date }: { label?: string; date: string }) => (
  <p className="sky-caption">
    <span>{label}</span>
    <span>{date}</span>
  </p>
);

interface ContributorsBoxProps {
  names: readonly string[];
  /** So many want not to be named. */
  hidden?: number;
}

export function ContributorsBox({ names, hidden = 0 }: ContributorsBoxProps) {
  const t = useT();
  const mask = useMask();
  const named = listed(names.map(mask), t.lang);
  return (
    <section className="sky-makers">
      <h3>{t('coop.detail.contributors')}</h3>
      <p>
        {hidden === 0
          ? named
          : named
            ? t('coop.detail.namedAndHidden', { names: named, count: hidden })
            : t('coop.detail.allHidden', { count: hidden })}
      </p>
    </section>
  );
}
