import type { ComponentProps } from 'react';

/** A number to be typed. */
export const NumberInput = (props: ComponentProps<'input'>) => (
  <input
    type="number"
    // The next digits take the old number's place: added to it, it would be another.
    onClick={({ currentTarget }) => currentTarget.select()}
    // The browser would turn the number under a user who scrolls past.
    onWheel={({ currentTarget }) => currentTarget.blur()}
    {...props}
  />
);
