import { two } from '../../../../lib/clock';
import { clamp } from '../../../../shared/read';

/** Times of day, written `HH:MM` on a 24-hour clock and shown as the user's system shows them. */

export interface ClockTime {
  hour: number;
  minute: number;
}

/** Nine o'clock for a text that is no time; a part that is out of range does not spoil the other. */
export function parse(value: string): ClockTime {
  const [, hours, minutes] = value.match(/^(\d{1,2}):(\d\d)$/) ?? [];
  const hour = Number(hours ?? 9);
  const minute = Number(minutes ?? 0);
  return { hour: hour === clamp(hour, 0, 23) ? hour : 9, minute: minute === clamp(minute, 0, 59) ? minute : 0 };
}

export const writeTime = ({ hour, minute }: ClockTime): string => `${two(hour)}:${two(minute)}`;

/** Whether the user's system counts hours to 12. */
export function uses12h(): boolean {
  try {
    return new Intl.DateTimeFormat(undefined, { hour: 'numeric' }).resolvedOptions().hour12 === true;
  } catch {
    return false;
  }
}

export function formatLabel(value: string): string {
  const { hour, minute } = parse(value);
  try {
    return new Date(2000, 0, 1, hour, minute).toLocaleTimeString(undefined, { hour: 'numeric', minute: '2-digit' });
  } catch {
    return writeTime({ hour, minute });
  }
}
