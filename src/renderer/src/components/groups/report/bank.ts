import { plainDigits } from '../../../../../shared/digits';
import { count, record } from '../../../../../shared/read';

/** Focus that the user may still give to groups, and what they have given to this one. In minutes. */
export interface Bank {
  readonly availableMinutes: number;
  readonly givenToday: number;
  readonly givenWeek: number;
  readonly givenMonth: number;
  readonly givenAllTime: number;
}

export function readBank(answer: unknown): Bank {
  const said = record(answer);
  return {
    availableMinutes: count(said.availableMinutes),
    givenToday: count(said.givenToday),
    givenWeek: count(said.givenWeek),
    givenMonth: count(said.givenMonth),
    givenAllTime: count(said.givenAllTime),
  };
}

const whole = (typed: string): number => Math.max(0, Number.parseInt(plainDigits(typed), 10) || 0);

/** Only whole numbers count, at the start of each text: "0,5" is none. The minutes may be more than an hour. */
export const minutesAsked = (hours: string, minutes: string): number => whole(hours) * 60 + whole(minutes);
