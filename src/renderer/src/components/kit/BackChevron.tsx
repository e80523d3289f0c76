import { Icon } from './Icon';
import { IconButton } from './IconButton';

interface BackChevronProps {
  onClick: () => void;
  title: string;
}

/** Leads back from a page, before its title. */
export function BackChevron({ onClick, title }: BackChevronProps) {
  return (
    <IconButton label={title} className="back-chevron" onClick={onClick}>
      <Icon name="chevron_left" size={22} />
    </IconButton>
  );
}
