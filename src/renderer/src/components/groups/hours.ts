import { decimalIn } from '../../../../shared/digits';

/** Hours that are typed for so many minutes; no text for none. With two decimals `minutesTyped` finds the very minutes again. */
export const hoursDraft = (minutes: number): string =>
  minutes > 0 ? String(Math.round((minutes / 60) * 100) / 100) : '';

/** Hours as they can be typed. */
export const typedHours = (typed: string): string => decimalIn(typed).slice(0, 6);

/** Null without a number. */
export const minutesTyped = (hours: string): number | null =>
  /\d/.test(hours) ? Math.round(Number(hours) * 60) : null;
