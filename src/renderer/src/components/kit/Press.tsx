import type { ComponentProps, MouseEvent } from 'react';
import { useTip } from './Tip';

export interface PressProps extends Omit<ComponentProps<'button'>, 'title'> {
  /** The text of the tooltip. */
  tip?: string;
  /** Why it cannot be pressed now, where `disabled` would leave people guessing. */
  blocked?: string | false | null;
  /** The action of an earlier press is still running. */
  busy?: boolean;
}

/**
 * The base of every button of the kit. One that cannot be pressed stays within reach, so that pointer, keyboard and
 * screen reader find it, and so that the focus is not lost with it.
 */
export function Press({ tip, blocked, busy, disabled, onClick, children, ...rest }: PressProps) {
  const { bind, card } = useTip(blocked || tip);
  const off = disabled || busy || Boolean(blocked);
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
