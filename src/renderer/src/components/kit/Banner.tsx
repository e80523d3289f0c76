import { type ReactNode, useRef } from 'react';
import { useT } from '../../useT';
import { Button } from './Button';
import { useComes, useSettling } from './byItself';
import { Icon } from './Icon';
import { IconButton } from './IconButton';
import { usePassFocusOn } from './usePassFocusOn';

interface BannerAction {
  label: string;
  onClick: () => void;
  busy?: boolean;
}

interface BannerProps {
  tone?: 'update' | 'reflect' | 'neutral' | 'danger';
  /** Before the message. */
  picture?: ReactNode;
  /** Leads the message, in bold. */
  title?: string;
  children: ReactNode;
  action?: BannerAction | readonly BannerAction[];
  onDismiss?: () => void;
  /** In words; otherwise a cross dismisses. */
  dismissLabel?: string;
  /** With an edge all round it, where it does not lie at the top of the window. */
  pill?: boolean;
}

/** One line across the window that stays until it is answered. */
export function Banner({
  tone = 'neutral',
  picture,
  title,
  children,
  action,
  onDismiss,
  dismissLabel,
  pill,
}: BannerProps) {
  const t = useT();
  const actions = [action ?? []].flat();
  const banner = useRef<HTMLDivElement>(null);
  usePassFocusOn(banner);
  useSettling(banner, useComes());
  return (
    <div
      ref={banner}
      className={`notice notice-${tone} ${pill ? 'is-pill' : ''}`}
      role="status"
      data-banner-pill={pill}
    >
      {picture}
      <p>
        {title && <b>{title} </b>}
        {children}
      </p>
      {onDismiss && dismissLabel && (
        <Button size="sm" look="bare" onClick={onDismiss}>
          {dismissLabel}
        </Button>
      )}
      {onDismiss && !dismissLabel && (
        <IconButton label={t('common.dismiss')} onClick={onDismiss}>
          <Icon name="close" size={14} />
        </IconButton>
      )}
      {actions.map(({ label, busy, onClick }) => (
        <Button
          key={label}
          size="sm"
          className={actions.length === 1 ? 'notice-act' : ''}
          busy={busy}
          onClick={onClick}
        >
          {label}
        </Button>
      ))}
    </div>
  );
}
