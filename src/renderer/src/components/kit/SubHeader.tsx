import type { ReactNode } from 'react';
import { useT } from '../../useT';
import { Icon } from './Icon';
import { IconButton } from './IconButton';

interface SubHeaderProps {
  title: string;
  /** At the end: a switch, a button that clears. */
  right?: ReactNode;
  onBack: () => void;
}

/** Heads a panel of a menu. */
export function SubHeader({ title, right, onBack }: SubHeaderProps) {
  const t = useT();
  return (
    <header className="menu-head">
      <IconButton label={t('common.back')} className="small" onClick={onBack}>
        <Icon name="chevron_left" size={18} />
      </IconButton>
      <h3 className="cut">{title}</h3>
      {right}
    </header>
  );
}
