import { type Emotion, isEmotion, type PetLook, readPetLook } from './pet/look';
import { isRecord, list, number, record, text, word } from './read';

/**
 * The messages that friends can send each other in a cheer. Only the ids travel: everybody reads the texts in their own
 * language (`cheer.msg.<id>`, `cheer.reply.<id>`).
 */

type CheerCategory = 'fun' | 'encouragement' | 'humor' | 'appreciation' | 'celebration' | 'checkin';

export const CHEER_REPLIES = [
  'thanks',
  'haha',
  'letsGo',
  'onIt',
  'gotIt',
  'agreed',
  'loveIt',
  'heart',
  'neededThat',
  'meansALot',
  'youToo',
  'imGood',
] as const;
export type CheerReply = (typeof CHEER_REPLIES)[number];

const says = <Id extends string>(
  id: Id,
  category: CheerCategory,
  defaultFace: Emotion,
  ...replies: readonly [CheerReply, CheerReply, CheerReply]
) => ({ id, category, defaultFace, replies });

/** In the order of the picker, category by category. */
export const CHEER_MESSAGES = [
  says('fun1', 'fun', 'excited', 'thanks', 'haha', 'letsGo'),
  says('fun2', 'fun', 'delighted', 'thanks', 'loveIt', 'heart'),
  says('fun3', 'fun', 'wink', 'thanks', 'haha', 'agreed'),
  says('enc1', 'encouragement', 'delighted', 'thanks', 'onIt', 'neededThat'),
  says('enc2', 'encouragement', 'delighted', 'thanks', 'heart', 'meansALot'),
  says('enc3', 'encouragement', 'focus', 'thanks', 'onIt', 'agreed'),
  says('hum1', 'humor', 'laugh', 'haha', 'onIt', 'gotIt'),
  says('hum2', 'humor', 'wink', 'haha', 'onIt', 'gotIt'),
  says('hum3', 'humor', 'wink', 'haha', 'agreed', 'onIt'),
  says('app1', 'appreciation', 'delighted', 'thanks', 'heart', 'youToo'),
  says('app2', 'appreciation', 'laugh', 'thanks', 'youToo', 'heart'),
  says('app3', 'appreciation', 'delighted', 'thanks', 'youToo', 'meansALot'),
  says('cel1', 'celebration', 'excited', 'thanks', 'heart', 'letsGo'),
  says('cel2', 'celebration', 'laugh', 'thanks', 'haha', 'letsGo'),
  says('cel3', 'celebration', 'delighted', 'thanks', 'heart', 'meansALot'),
  says('chk1', 'checkin', 'delighted', 'thanks', 'heart', 'youToo'),
  says('chk2', 'checkin', 'neutral', 'thanks', 'imGood', 'heart'),
  says('chk3', 'checkin', 'wink', 'thanks', 'onIt', 'gotIt'),
] as const;
export type CheerMessage = (typeof CHEER_MESSAGES)[number];

/** Undefined for one that only a newer version knows. */
export const cheerMessage = (id: string): CheerMessage | undefined =>
  CHEER_MESSAGES.find((message) => message.id === id);

/** A cheer that somebody has sent the user. */
export interface Cheer {
  readonly id: number | string;
  /** The sender's name. */
  readonly from: string;
  readonly from_pet?: PetLook;
  /** They have no account any more. */
  readonly from_deleted: boolean;
  readonly message_id: string;
  /** With which their pet brings it. */
  readonly face?: Emotion;
  readonly at: string;
  readonly deliver_in_person: boolean;
}

function readCheer(value: unknown): Cheer | undefined {
  if (!isRecord(value)) return undefined;
  const id = word(value.id) ?? number(value.id);
  if (id === undefined) return undefined;
  return {
    id,
    from: text(value.from),
    from_pet: readPetLook(value.from_pet),
    from_deleted: value.from_deleted === true,
    message_id: text(value.message_id),
    face: isEmotion(value.face) ? value.face : undefined,
    at: text(value.at),
    deliver_in_person: value.deliver_in_person === true,
  };
}

/** One as the user finds it among the notices, answered or not. */
export interface ReceivedCheer extends Cheer {
  readonly status: 'queued' | 'responded' | 'ignored';
  readonly reply_id?: string;
}

export const readReceivedCheers = (answer: unknown): ReceivedCheer[] =>
  list(record(answer).notifications, (value) => {
    const cheer = readCheer(value);
    const { status, reply_id } = record(value);
    if (!cheer) return undefined;
    const known = status === 'responded' || status === 'ignored' ? status : 'queued';
    return { ...cheer, status: known, reply_id: word(reply_id) };
  });

/** Those that the user has not answered, the oldest first. */
export const readPendingCheers = (answer: unknown): Cheer[] => list(record(answer).pending, readCheer);
