import { type FocusEvent, useEffect, useRef, useState } from 'react';

/** Between two parts of the window the pointer may be nowhere for a moment. */
const LEAVE_MS = 80;

/** Whether the user is at the window's controls: with the pointer on one of its parts, or with the keyboard. */
export function usePresence() {
  const [pointed, setPointed] = useState(false);
  const [keyed, setKeyed] = useState(false);
  const leaving = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(leaving.current), []);
  return {
    near: pointed || keyed,
    /** Goes onto each part. */
    part: {
      onPointerEnter() {
        clearTimeout(leaving.current);
        setPointed(true);
      },
      onPointerLeave() {
        clearTimeout(leaving.current);
        leaving.current = setTimeout(() => setPointed(false), LEAVE_MS);
      },
    },
    keys: {
      onFocusCapture: ({ target }: FocusEvent) => setKeyed(target.matches(':focus-visible')),
      onBlurCapture: () => setKeyed(false),
    },
  };
}
