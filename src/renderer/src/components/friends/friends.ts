import { type PetLook, readPetLook } from '../../../../shared/pet/look';
import { flag, isRecord, list, number, record, text } from '../../../../shared/read';
import type { Id } from '../../store/company';
import { createReading } from '../../store/reading';

/** A friend, as the service tells of them. */
export interface Friend {
  /** The friendship's: whatever is done with a friend names it. */
  readonly friendship_id: Id;
  readonly user_id: Id;
  readonly name: string;
  readonly pet?: PetLook;
  /** Undefined where they do not show it. */
  readonly online?: boolean;
  readonly focusing?: boolean;
  /** Of focus side by side with the user. */
  readonly cofocus_minutes?: number;
}

const isId = (value: unknown): value is Id => typeof value === 'number' || (typeof value === 'string' && value !== '');

function readFriend(value: unknown): Friend | undefined {
  if (!isRecord(value)) return undefined;
  const { friendship_id, user_id } = value;
  if (!isId(friendship_id) || !isId(user_id)) return undefined;
  return {
    friendship_id,
    user_id,
    name: text(value.name),
    pet: readPetLook(value.pet),
    online: flag(value.online),
    focusing: flag(value.focusing),
    cofocus_minutes: number(value.cofocus_minutes),
  };
}

/** The user's friends: one list for all pages. */
export const friends = createReading(async () => list(record(await window.api.friends.list()).friends, readFriend));
