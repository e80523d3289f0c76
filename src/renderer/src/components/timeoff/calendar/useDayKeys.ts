import { type KeyboardEvent, useEffect, useRef } from 'react';
import { addDays, type Day } from '../../../../../shared/days';
import { useTovrin } from '../../../store/index';

const STEPS: Readonly<Record<string, number>> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 };

/**
 * All days of a calendar are one stop of the Tab key: that at the cursor. The arrows go from day to day, and beyond the last
 * one the calendar turns. The days wear `data-day`.
 */
export function useDayKeys(cursor: Day) {
  const days = useRef<HTMLDivElement>(null);
  const walks = useRef(false);
  useEffect(() => {
    if (walks.current) days.current?.querySelector<HTMLElement>(`[data-day="${cursor}"]`)?.focus();
    walks.current = false;
  }, [cursor]);
  const onKeyDown = (event: KeyboardEvent) => {
    const { day } = (event.target as HTMLElement).dataset;
    const by = STEPS[event.key];
    if (!day || !by) return;
    event.preventDefault();
    walks.current = true;
    useTovrin.setState({ timeOffCalCursor: addDays(day, by) });
  };
  return { ref: days, onKeyDown };
}
