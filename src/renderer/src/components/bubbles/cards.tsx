import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { announce } from '../kit/announce';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import type { IconName } from '../kit/icons';
import { useWindowSize } from '../kit/useWindowSize';

/** One answer to what the pet says. */
export interface Action {
  label: string;
  icon: IconName;
  /** What the pet hopes for. */
  primary?: boolean;
  onClick: () => void;
}

interface CardProps {
  message: string;
  /** Before the message. */
  emoji?: IconName;
  actions: readonly Action[];
}

interface BubbleProps extends Omit<CardProps, 'actions'> {
  /** Without a pet to stand above, and so without a tail. */
  below: boolean;
  /** The answers. */
  children: ReactNode;
}

function Bubble({ message, emoji, below, children }: BubbleProps) {
  useEffect(() => announce(message), [message]);
  return (
    <div className="bubble">
      <p>
        {emoji && <Icon name={emoji} size={14} />}
        {message}
      </p>
      <div className="answers">{children}</div>
      {!below && (
        <svg className="bubble-tail" width="24" height="16" viewBox="0 0 24 16" aria-hidden="true">
          <path d="M4 0C5 7 3.5 11.5.6 14.2c-.7.7-.2 1.5.7 1.3C9 14 16 8.5 20 0z" />
        </svg>
      )}
    </div>
  );
}

/** In the panel: at the pet, or at the bottom where minimalist mode has none. */
export function PanelCard({ actions, placement, ...said }: CardProps & { placement: 'blob' | 'bottom' }) {
  const below = placement === 'bottom';
  const card = useRef<HTMLDivElement>(null);
  const size = useWindowSize();
  // One that would reach the tabs moves down instead of under them.
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it says and where the pet stands follow from these.
  useLayoutEffect(() => {
    const { current: box } = card;
    const tab = box?.closest('[role="tabpanel"]');
    if (!box || !tab || below) return;
    box.style.translate = '';
    const over = tab.getBoundingClientRect().top - 6 - box.getBoundingClientRect().top;
    box.style.translate = `0 ${Math.max(0, over)}px`;
  }, [size, said.message, below]);
  return (
    <div ref={card} className={`says ${below ? 'is-below' : ''}`}>
      <Bubble {...said} below={below}>
        {actions.map(({ label, primary, onClick }) => (
          <Button key={label} look={primary ? 'main' : undefined} onClick={onClick}>
            {label}
          </Button>
        ))}
      </Bubble>
    </div>
  );
}

/** In the small window on the desktop: beside the pet, or in the middle where there is none. */
export const CompanionCard = ({ actions, centered, ...said }: CardProps & { centered: boolean }) => (
  <div className={`says ${centered ? 'is-below' : ''}`}>
    <Bubble {...said} below={centered}>
      {actions.map(({ icon, label, primary, onClick }) => (
        <IconButton key={label} label={label} className={`round ${primary ? 'is-main' : ''}`} onClick={onClick}>
          <Icon name={icon} size={14} />
        </IconButton>
      ))}
    </Bubble>
  </div>
);
