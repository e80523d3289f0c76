import type { CatalogKey } from '../../../i18n/translate';
import { clamp, isNumber, whole } from '../../../shared/read';
import { STRANGER_BLOCK_MAX_MINUTES } from '../../../shared/timer';
import type { Extension } from './place';

/** More time beside a stranger: first the user's own focus grows, then the seat, as far as it may. In minutes. */
export interface AddTimeLimits {
  /** How much more there may be; null when nothing bounds it. */
  left: number | null;
  sliderMax: number;
  presets: readonly number[];
  atCap: boolean;
}

const PRESETS = [1, 5, 10, 15, 30];
const SLIDER_MAX = 60;
const FIRST_PICK = 10;
const A_MINUTE = 60_000;
/** So many requests a minute reach the service. */
const PER_MINUTE = 7;

interface Bounds {
  seatRoom?: number | null;
  blockMinutes?: number | null;
  blockMax?: number;
}

export function addTimeLimits({
  seatRoom,
  blockMinutes,
  blockMax = STRANGER_BLOCK_MAX_MINUTES,
}: Bounds): AddTimeLimits {
  const bounds = [seatRoom, isNumber(blockMinutes) ? blockMax - blockMinutes : null]
    .filter(isNumber)
    .map((room) => Math.max(0, Math.floor(room)));
  const left = bounds.length > 0 ? Math.min(...bounds) : null;
  const sliderMax = Math.min(SLIDER_MAX, left ?? SLIDER_MAX);
  return { left, sliderMax, presets: PRESETS.filter((minutes) => minutes <= sliderMax), atCap: sliderMax <= 0 };
}

export const defaultAddMinutes = ({ sliderMax }: AddTimeLimits): number => Math.min(FIRST_PICK, sliderMax);

export const pickedAddMinutes = (value: number, { sliderMax }: AddTimeLimits): number =>
  sliderMax <= 0 ? 0 : whole(value, 1, sliderMax, 1);

/** The outcome of one request. */
export interface Press {
  /** The seat has got longer. */
  took: boolean;
  /** So has the user's own focus, at least at first. */
  hadBlock: boolean;
  added: number;
  /** Taken off that focus again. */
  movedBack: number;
  /** The focus was at its longest already. */
  atCeiling: boolean;
  seatAtCap?: true;
}

const NOTHING: Press = { took: false, hadBlock: false, added: 0, movedBack: 0, atCeiling: false };

interface Moves {
  /** Moves the user's own focus, back with less than 0. Answers the minutes moved, null without a focus. */
  moveBlock(minutes: number): Promise<number | null>;
  extendSeat(minutes: number): Promise<Extension | false>;
}

export async function addMinutes(add: number, { moveBlock, extendSeat }: Moves): Promise<Press> {
  const asked = whole(add, 0, Number.POSITIVE_INFINITY, 0);
  if (asked === 0) return NOTHING;
  const move = (minutes: number) => moveBlock(minutes).catch(() => undefined);
  const moved = await move(asked);
  if (moved === undefined) return NOTHING;
  const hadBlock = moved !== null;
  const minutes = moved ?? asked;
  if (minutes === 0) return { ...NOTHING, hadBlock, atCeiling: true };

  const answer = (await extendSeat(minutes).catch(() => false as const)) || { applied: 0 };
  const added = clamp(Math.floor(answer.applied), 0, minutes);
  if (added > 0) {
    if (hadBlock && added < minutes) await move(added - minutes);
    return { ...NOTHING, took: true, hadBlock, added };
  }
  const back = hadBlock ? await move(-minutes) : 0;
  const movedBack = Math.abs(back ?? 0);
  return { ...NOTHING, hadBlock, movedBack, ...(answer.atCap && { seatAtCap: true as const }) };
}

export type PressMessage = {
  key: CatalogKey & `stranger.${string}`;
  vars?: { minutes: number; n: number };
  tone: 'success' | 'warning' | 'error';
};

export const REFUSED: PressMessage = { key: 'stranger.refuse.generic', tone: 'error' };

export function pressMessage(press: Press, asked: number): PressMessage {
  const { atCeiling, seatAtCap, took, added, hadBlock, movedBack } = press;
  const vars = { minutes: added, n: added };
  if (atCeiling || seatAtCap) return { key: 'stranger.extend.atMax', tone: 'warning' };
  if (took && !hadBlock) return { key: 'stranger.extend.doneSeat', vars, tone: 'success' };
  if (took && added < asked) return { key: 'stranger.extend.donePartial', tone: 'success' };
  if (took) return { key: 'stranger.extend.done', vars, tone: 'success' };
  return movedBack > 0 ? { key: 'stranger.extend.refused', tone: 'error' } : REFUSED;
}

/** The requests of one page. Answers what the user is told. */
export function createAddTime({ now, moveBlock, extendSeat }: Moves & { now(): number }) {
  let asks: number[] = [];
  return async (asked: number): Promise<PressMessage> => {
    asks = asks.filter((at) => now() - at < A_MINUTE);
    if (asks.length >= PER_MINUTE) return REFUSED;
    const press = await addMinutes(asked, {
      moveBlock,
      extendSeat(minutes) {
        asks.push(now());
        return extendSeat(minutes);
      },
    });
    return pressMessage(press, asked);
  };
}
