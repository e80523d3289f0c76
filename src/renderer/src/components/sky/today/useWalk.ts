import { type FocusEvent, type KeyboardEvent, useState } from 'react';

const STEPS: Readonly<Record<string, number>> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 };

/** One stop for the keyboard in a list that only tells something: from there arrow keys lead through its entries. */
export function useWalk(count: number) {
  const [at, setAt] = useState(0);
  const stop = Math.min(at, count - 1);
  return {
    list: {
      role: 'listbox',
      onKeyDown(event: KeyboardEvent<HTMLElement>) {
        const { key, currentTarget } = event;
        const next = key === 'Home' ? 0 : key === 'End' ? count - 1 : stop + (STEPS[key] ?? 0);
        const entry = currentTarget.children[next];
        if (next === stop || !(entry instanceof HTMLElement)) return;
        event.preventDefault();
        entry.focus();
      },
    },
    entry: (nth: number) => ({
      role: 'option',
      'aria-selected': nth === stop,
      tabIndex: nth === stop ? 0 : -1,
      onFocus: (_: FocusEvent) => setAt(nth),
    }),
  } as const;
}
