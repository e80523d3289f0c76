import { Icon } from './Icon';
import { IconButton } from './IconButton';

interface BackChevronProps {
  onClick: () => void;
  title: string;
  /** The keyboard goes on here. */
  autoFocus?: boolean;
}

/** Leads back from a page, before its title. */
export function BackChevron({ onClick, title, autoFocus }: BackChevronProps) {
  return (
    <IconButton label={title} className="back-chevron" autoFocus={autoFocus} onClick={onClick}>
      <Icon name="chevron_left" size={22} />
    </IconButton>
  );
}
