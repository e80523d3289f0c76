import type { ComponentProps, MouseEvent } from 'react';
import { useTip } from './Tip';

export interface PressProps extends Omit<ComponentProps<'button'>, 'disabled' | 'title'> {
  /** What the tooltip says. */
  tip?: string;
  /** Why it cannot be pressed now. It stays within reach, so that pointer, keyboard and screen reader are told. */
  blocked?: string | false | null;
  /** What an earlier press began is still running. */
  busy?: boolean;
}

/** What every button of the kit is. */
export function Press({ tip, blocked, busy, onClick, children, ...rest }: PressProps) {
  const { bind, card } = useTip(blocked || tip);
  const off = Boolean(blocked) || busy;
  const refuse = (event: MouseEvent) => event.preventDefault();
  return (
    <>
      <button
        type="button"
        aria-disabled={off || undefined}
        aria-busy={busy || undefined}
        aria-description={blocked || undefined}
        onClick={off ? refuse : onClick}
        {...bind}
        {...rest}
      >
        {children}
      </button>
      {card}
    </>
  );
}
