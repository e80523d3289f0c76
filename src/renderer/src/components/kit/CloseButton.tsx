import { useT } from '../../useT';
import { Icon } from './Icon';
import { IconButton } from './IconButton';

interface CloseButtonProps {
  /** Where closing is more than that. */
  label?: string;
  onClick: () => void;
  className?: string;
}

/** In a dialog it has the first focus. */
export function CloseButton({ label, onClick, className = '' }: CloseButtonProps) {
  const t = useT();
  return (
    <IconButton
      label={label ?? t('common.close')}
      className={`close-btn ${className}`}
      onClick={onClick}
      data-dialog-close
    >
      <Icon name="close" size={14} />
    </IconButton>
  );
}
