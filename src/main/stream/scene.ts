import { LOOK_FIELDS, type PetLook } from '../../shared/pet/look';
import { clamp, isNumber, isRecord, list, record } from '../../shared/read';
import {
  type OverlayMember,
  type OverlayPayload,
  type OverlayRoomScene,
  planPlace,
  type StreamPlan,
} from '../../shared/stream';
import type { TimerSnapshot } from '../../shared/timer';
import type { Language } from '../language';

/** Each field of a page's picture is taken if it is sound, or left out. */

const MAX_MEMBERS = 30;
const NAME_MAX = 24;
const LOOK_MAX = 40;
const ROOM_NAME_MAX = 60;

/** Only what is a number already. */
function clampNum(value: unknown, low: number, high: number): number | undefined {
  return isNumber(value) ? clamp(Math.round(value), low, high) : undefined;
}

function pickLook(raw: unknown): PetLook | null {
  const look = record(raw);
  const fits = (value: unknown) => typeof value === 'string' && value.length <= LOOK_MAX;
  const kept = LOOK_FIELDS.filter((key) => fits(look[key])).map((key) => [key, look[key]]);
  return kept.length > 0 ? Object.fromEntries(kept) : null;
}

function pickMember(raw: unknown): OverlayMember | undefined {
  const { k, look, name } = record(raw);
  const key = clampNum(k, 0, 1_000_000);
  if (key === undefined) return undefined;
  const shown = typeof name === 'string' ? name.trim().slice(0, NAME_MAX).trim() : '';
  return { k: key, look: pickLook(look), name: shown || null };
}

function pickGoal(raw: unknown): OverlayRoomScene['goal'] {
  const { current, goal } = record(raw);
  const reached = clampNum(current, 0, 1_000_000);
  return isNumber(goal) && goal >= 0.5 && reached !== undefined
    ? { current: reached, goal: clamp(Math.round(goal), 1, 100_000) }
    : null;
}

/** `savedStage` is the user's own choice between the room and the list, which comes before the page's. */
export function pickRoomScene(raw: unknown, savedStage: unknown): OverlayRoomScene {
  const scene = record(raw);
  const isList = typeof savedStage === 'boolean' ? !savedStage : scene.stage === 'list';
  const stage = isList ? 'list' : 'room';
  const members = list(scene.members, pickMember).slice(0, MAX_MEMBERS);
  if (members.length === 0) return { members, more: 0, count: 0, goal: null, sky: null, stage };
  const stars = clampNum(record(scene.sky).stars, 0, 9999);
  return {
    members,
    more: clampNum(scene.more, 0, 999) ?? 0,
    count: clampNum(scene.count, 0, 999) ?? members.length,
    goal: pickGoal(scene.goal),
    sky: stars === undefined ? null : { stars },
    stage,
  };
}

export const EMPTY_ROOM_SCENE = pickRoomScene({}, undefined);

export interface HeldScene {
  look: PetLook | null;
  room: { name: string; count: number } | null;
  crowd: OverlayRoomScene;
}

export function pickScene(raw: unknown, savedStage: unknown): HeldScene {
  const { look, room } = record(raw);
  const { name, count } = record(room);
  const people = clampNum(count, 0, 999);
  return {
    look: pickLook(look),
    room:
      isRecord(room) && typeof name === 'string' && people !== undefined
        ? { name: name.slice(0, ROOM_NAME_MAX), count: people }
        : null,
    crowd: pickRoomScene(raw, savedStage),
  };
}

interface Shown extends HeldScene {
  timer: TimerSnapshot;
  plan: StreamPlan | null;
  react: OverlayPayload['react'];
}

export function buildPayload(
  { timer, plan, look, room, crowd, react }: Shown,
  { mt, getLang }: Pick<Language, 'mt' | 'getLang'>,
): OverlayPayload {
  const { kind, remaining, total, isRunning } = timer;
  const place = planPlace(plan, kind);
  const { members, goal, sky, count } = crowd;
  const hasCrowd = members.length > 0;
  return {
    lang: getLang(),
    kind,
    remaining,
    total,
    running: isRunning,
    labels: {
      kind: kind && mt(kind === 'focus' ? 'timer.focus' : 'timer.break'),
      plan: place && mt('overlay.plan', place),
      room: room && room.count > 0 ? mt('overlay.room', { group: room.name, n: room.count }) : null,
      focusing: hasCrowd ? mt('overlay.focusing', { n: count }) : null,
      goal: hasCrowd && goal ? mt('overlay.goal', goal) : null,
      stars: hasCrowd && sky ? mt('overlay.stars', { n: sky.stars }) : null,
    },
    look,
    ...crowd,
    react,
  };
}
