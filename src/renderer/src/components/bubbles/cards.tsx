import { type ReactNode, type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import type { AiBubble } from '../../store/bubbles';
import { announce } from '../kit/announce';
import { Button } from '../kit/Button';
import { useComes, useSettling } from '../kit/byItself';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import type { IconName } from '../kit/icons';
import { useWindowSize } from '../kit/useWindowSize';
import { OpenPart, Written } from './Written';

/** One answer to what the pet says. */
export interface Action {
  label: string;
  /** Stands for the words where there is little room. */
  icon?: IconName;
  /** The answer that the pet hopes for. */
  primary?: boolean;
  onClick: () => void;
}

export interface CardProps {
  message: string;
  /** Before the message. */
  emoji?: IconName;
  actions: readonly Action[];
  /** Set when an AI has written it. */
  written?: AiBubble;
}

interface BubbleProps extends Omit<CardProps, 'actions'> {
  /** Without a pet to stand above, and so without a tail. */
  below: boolean;
  /** The answers. */
  children: ReactNode;
}

function Bubble({ message, emoji, written, below, children }: BubbleProps) {
  useEffect(() => announce(message), [message]);
  const bubble = (
    <div className="bubble">
      <p>
        {emoji && <Icon name={emoji} size={14} />}
        {message}
      </p>
      <div className="answers">{children}</div>
      {written && <OpenPart bubble={written} />}
      {!below && (
        <svg className="bubble-tail" width="24" height="16" viewBox="0 0 24 16" aria-hidden="true">
          <path d="M4 0C5 7 3.5 11.5.6 14.2c-.7.7-.2 1.5.7 1.3C9 14 16 8.5 20 0z" />
        </svg>
      )}
    </div>
  );
  return written ? <Written bubble={written}>{bubble}</Written> : bubble;
}

/** The face of the pet, from the top of its box. */
const FACE = 0.42;

/**
 * One that would reach the tabs, or the edge of the window, stands lower instead. A part that unfolds in it leaves
 * text, answers and pointer where they are: it grows downwards beside the face of the pet, or upwards from the bottom
 * of a screen without one.
 */
function useRoom(card: RefObject<HTMLElement | null>, below: boolean): void {
  const size = useWindowSize();
  // biome-ignore lint/correctness/useExhaustiveDependencies: where the pet stands follows from the size.
  useLayoutEffect(() => {
    const { current: box } = card;
    const pet = box?.offsetParent;
    if (!box || !pet) return;
    const tab = box.closest('[role="tabpanel"]');
    const stand = () => {
      const unfolded = box.querySelector<HTMLElement>('.more')?.offsetHeight ?? 0;
      box.style.setProperty('--unfolded', `${unfolded}px`);
      if (below) return;
      box.style.translate = '';
      const folded = box.getBoundingClientRect().top + unfolded;
      const top = Math.max(folded, (tab?.getBoundingClientRect().top ?? 0) + 6);
      box.style.translate = `0 ${top - folded + unfolded}px`;
      const { y, height } = pet.getBoundingClientRect();
      const face = y + FACE * height - top;
      box.style.setProperty('--face', `${face}px`);
      // Long words in a low window: the pet steps aside for them.
      box.toggleAttribute('data-covers', box.offsetHeight - unfolded > face - 10);
    };
    stand();
    const observer = new ResizeObserver(stand);
    observer.observe(box);
    return () => observer.disconnect();
  }, [card, below, size]);
}

interface PanelCardProps extends CardProps {
  /** It stands closer, and narrower. */
  reminds?: boolean;
  placement: 'blob' | 'bottom';
}

/** In the panel: at the pet, or at the bottom where minimalist mode has none. */
export function PanelCard({ actions, placement, reminds = false, ...said }: PanelCardProps) {
  const below = placement === 'bottom';
  const card = useRef<HTMLDivElement>(null);
  useRoom(card, below);
  useSettling(card, useComes(true));
  return (
    <div ref={card} className={`says ${reminds ? 'is-reminder' : ''} ${below ? 'is-below' : ''}`}>
      <Bubble {...said} below={below}>
        {actions.map(({ label, primary, onClick }, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two answers may read the same, and they never change places.
          <Button key={at} look={primary ? 'main' : undefined} onClick={onClick}>
            {label}
          </Button>
        ))}
      </Bubble>
    </div>
  );
}

/** In the small window on the desktop: beside the pet, or in the middle where there is none. */
export function CompanionCard({ actions, centered, ...said }: CardProps & { centered: boolean }) {
  const card = useRef<HTMLDivElement>(null);
  useRoom(card, centered);
  useSettling(card, useComes(true));
  return (
    <div ref={card} className={`says ${centered ? 'is-below' : ''}`}>
      <Bubble {...said} below={centered}>
        {actions.map(({ icon, label, primary, onClick }, at) =>
          icon ? (
            // biome-ignore lint/suspicious/noArrayIndexKey: see above.
            <IconButton key={at} label={label} className={`round ${primary ? 'is-main' : ''}`} onClick={onClick}>
              <Icon name={icon} size={14} />
            </IconButton>
          ) : (
            // biome-ignore lint/suspicious/noArrayIndexKey: see above.
            <Button key={at} look={primary ? 'main' : undefined} tip={label} onClick={onClick}>
              {label}
            </Button>
          ),
        )}
      </Bubble>
    </div>
  );
}
