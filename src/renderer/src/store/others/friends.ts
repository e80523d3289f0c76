import { type PetLook, readPetLook } from '../../../../shared/pet/look';
import { flag, type Id, isRecord, type Json, list, number, readId, record, text, word } from '../../../../shared/read';
import { answered, createReading } from '../reading';

/** Somebody who has asked to be a friend, or was asked. */
export interface FriendRequest {
  /** The friendship's: every operation on a friend names it. */
  readonly friendship_id: Id;
  readonly user_id?: Id;
  readonly name: string;
  readonly pet?: PetLook;
}

/** A friend, as the service tells of them. */
export interface Friend extends FriendRequest {
  readonly user_id: Id;
  /** Undefined where they do not show it. */
  readonly online?: boolean;
  readonly focusing?: boolean;
  /** False while they cannot be asked to focus together. */
  readonly invitable?: boolean;
  /** The part of their growth that they show. */
  readonly growth?: { readonly streak?: number; readonly weekly_minutes?: number };
  /** Of focus side by side with the user. */
  readonly cofocus_minutes?: number;
  /** The language that they read. */
  readonly locale?: string;
  /** Before this instant they get no other cheer from the user. */
  readonly cheer_available_at?: string;
  /** They are in as many groups as anybody can be. */
  readonly at_group_limit?: boolean;
}

interface FriendList {
  readonly friends: readonly Friend[];
  /** The people who wait for the user's answer. */
  readonly incoming: readonly FriendRequest[];
  /** Whose answer the user waits for. */
  readonly outgoing: readonly FriendRequest[];
  /** The code by which others add the user. */
  readonly invite_code?: string;
}

function readRequest(value: unknown): FriendRequest | undefined {
  const { friendship_id, user_id, name, pet } = record(value);
  const id = readId(friendship_id);
  if (id === undefined) return undefined;
  return { friendship_id: id, user_id: readId(user_id), name: text(name), pet: readPetLook(pet) };
}

const readGrowth = (value: unknown) =>
  isRecord(value) ? { streak: number(value.streak), weekly_minutes: number(value.weekly_minutes) } : undefined;

function readFriend(value: unknown): Friend | undefined {
  const request = readRequest(value);
  if (request?.user_id === undefined) return undefined;
  const said = value as Json;
  return {
    ...request,
    user_id: request.user_id,
    online: flag(said.online),
    focusing: flag(said.focusing),
    invitable: flag(said.invitable),
    growth: readGrowth(said.growth),
    cofocus_minutes: number(said.cofocus_minutes),
    locale: word(said.locale),
    cheer_available_at: word(said.cheer_available_at),
    at_group_limit: flag(said.at_group_limit),
  };
}

function readFriendList(answer: unknown): FriendList {
  const said = record(answer);
  return {
    friends: list(said.friends, readFriend),
    incoming: list(said.incoming, readRequest),
    outgoing: list(said.outgoing, readRequest),
    invite_code: word(said.invite_code),
  };
}

/** The user's friends: one list for all pages. */
export const friends = createReading(async () => readFriendList(answered(await window.api.friends.list())));
