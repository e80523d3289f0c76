import type { Day } from '../../../../../shared/days';
import type { CalendarDay } from './days';

/** The props of every view of the calendar. */
export interface CalendarViewProps {
  cursor: Day;
  today: Day;
  /** 0 is Sunday. */
  firstWeekday: number;
  dayOn: (date: Day) => CalendarDay;
  /** Whether a press on the day leads anywhere. */
  leads: (day: CalendarDay) => boolean;
  onPick: (date: Day) => void;
}

/** The classes of a day, in those views where it is a tile. */
export function tileClass(day: CalendarDay, today: Day, leads: boolean): string {
  const states = { 'is-today': day.date === today, 'is-still': !leads, [`is-${day.rest}`]: day.rest };
  return ['cal-day', ...Object.entries(states).flatMap(([name, on]) => (on ? name : []))].join(' ');
}
