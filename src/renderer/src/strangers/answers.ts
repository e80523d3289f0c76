import { flag, number, record, text, word } from '../../../shared/read';
import type { CofocusSession, Company, StrangerSeat } from '../store/company';

type Partner = NonNullable<Company['strangerPartner']>;

/** The service's answer about a place in the queue. A state that it does not know is one that is over. */
export interface QueueAnswer {
  state: string;
  /** Names the session, once somebody was found. */
  token?: string;
  partner: Partner | null;
  partnerIsIn: boolean;
  waitedSeconds: number;
  /** Of the place that ran out. */
  minutes?: number;
}

/** The service's answer about a session. */
export interface SessionAnswer {
  /** `active` once both are in; any other but `ended` is one that has not begun. */
  status: string;
  partner: Partner | null;
  presence: string;
  seat: Omit<StrangerSeat, 'heldAt' | 'wantsReplacement'> & { wantsReplacement?: boolean };
  remaining: number | null;
  startsIn?: number;
}

const readPartner = (said: unknown): Partner | null => {
  const { name, look } = record(said);
  return typeof said === 'object' && said !== null ? { name: text(name), look } : null;
};

/** Undefined for nonsense: then nothing is known of the place. */
export function readQueueAnswer(said: unknown): QueueAnswer | undefined {
  const { state, token, partner, partnerPresence, waitedSeconds, minutes } = record(said);
  if (!word(state)) return undefined;
  const asked = Math.round(number(minutes) ?? 0);
  return {
    state: text(state),
    token: word(token),
    partner: readPartner(partner),
    partnerIsIn: partnerPresence === 'here',
    waitedSeconds: Math.max(0, Math.round(number(waitedSeconds) ?? 0)),
    minutes: asked >= 1 ? asked : undefined,
  };
}

export function readSessionAnswer(said: unknown): SessionAnswer | undefined {
  const { status, me, partner, partnerPresence, partnerHeldForSeconds, startsInSeconds } = record(said);
  if (!word(status)) return undefined;
  const { remainingSeconds, wantsReplacement, extensions, extendRoomMinutes, capMinutes } = record(me);
  const presence = text(partnerPresence);
  return {
    status: text(status),
    partner: readPartner(partner),
    presence,
    seat: {
      presence,
      wantsReplacement: flag(wantsReplacement),
      extensions: number(extensions) ?? null,
      extendRoom: number(extendRoomMinutes) ?? null,
      capMinutes: number(capMinutes) ?? null,
      heldFor: presence === 'reconnecting' ? (number(partnerHeldForSeconds) ?? null) : null,
    },
    remaining: number(remainingSeconds) ?? null,
    startsIn: number(startsInSeconds),
  };
}

/** How the session shows where one with a friend would. */
export function sessionBeside(
  { status, partner, presence, remaining, startsIn }: Omit<SessionAnswer, 'seat'>,
  minutes: number,
): CofocusSession {
  const isHere = presence === 'here';
  const before = isHere ? 'other_waiting' : 'waiting';
  return {
    invite_id: 0,
    source: 'stranger',
    role: 'from',
    with: partner?.name ?? '',
    with_user_id: 0,
    minutes,
    phase: status === 'active' ? 'active' : before,
    i_joined: true,
    other_joined: isHere,
    remaining,
    join_deadline_in: startsIn,
    partner_pet: partner?.look ?? null,
    partner_present: isHere,
    partner_paused: presence === 'reconnecting',
  };
}
