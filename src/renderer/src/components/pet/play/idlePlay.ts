import type { Emotion } from '../../../../../shared/pet/look';
import { CLUTTER, FALLBACK_TOKEN, pickOne, TOPIC_OBJECTS, type Token, tokenUrl } from '../held/tokens';
import type { KeepsakeLines } from './loads';

/** The reasons against playing. */
export interface PlayGate {
  timerKind: string | null;
  /** A day off. */
  resting?: boolean;
  minimalist?: boolean;
  celebrating?: boolean;
  /** The pet says something. */
  bubble?: boolean;
  /** A page lies over the pet. */
  overlayOpen?: boolean;
  cheerDeliver?: boolean;
  /** A break is offered, or the way back into a room. */
  breakCard?: boolean;
  /** Somebody else's pet is there. */
  coFocus?: boolean;
  onboarded?: boolean;
  tourSeen?: boolean;
}

/** Whether nothing else is going on. */
export const canIdlePlay = ({ timerKind, onboarded = true, tourSeen = true, ...busy }: PlayGate): boolean =>
  timerKind === null && onboarded && tourSeen && !Object.values(busy).some(Boolean);

/** How often each kind of thing is drawn. */
const IDLE_WEIGHTS = { keepsake: 3, liked: 4, unpicked: 3 } as const;
export type Source = keyof typeof IDLE_WEIGHTS;

export interface IdlePick extends Token {
  source: Source;
}

/** The things of the topics that the user picked, and all others. */
function idlePools(pickedTopics: readonly string[]) {
  const topics = Object.entries(TOPIC_OBJECTS);
  const things = (picked: boolean) =>
    topics.filter(([id]) => pickedTopics.includes(id) === picked).flatMap(([, pair]) => pair);
  return { liked: things(true), unpicked: [FALLBACK_TOKEN, ...CLUTTER, ...things(false)] };
}

export interface Tastes {
  pickedTopics: readonly string[];
  /** The key of the user's keepsake. */
  keepsake?: string | null;
}

const DRAWS = 5;

/** Draws a thing; one in `avoid` only when the draw insists. */
export function pickIdleObject(
  { pickedTopics, keepsake, avoid }: Tastes & { avoid: readonly string[] },
  rand: () => number = Math.random,
): IdlePick | null {
  const pools = { keepsake: keepsake && tokenUrl(keepsake) ? [keepsake] : [], ...idlePools(pickedTopics) };
  const sources = (Object.keys(IDLE_WEIGHTS) as Source[]).filter((source) => pools[source].length > 0);
  const draw = (): IdlePick | null => {
    // As often in the list as it weighs.
    const source = pickOne(
      sources.flatMap((one) => Array<Source>(IDLE_WEIGHTS[one]).fill(one)),
      rand,
    );
    const key = source && pickOne(pools[source], rand);
    return key ? { key, url: tokenUrl(key) ?? '', source } : null;
  };
  let pick = draw();
  for (let n = 1; n < DRAWS && pick && avoid.includes(pick.key); n++) pick = draw();
  return pick;
}

export interface IdleLine {
  text: string;
  face: Emotion;
}

/** Something to say about it, but not what was said of it last. */
export function pickIdleLine(
  lines: KeepsakeLines,
  pick: Pick<IdlePick, 'key' | 'source'>,
  avoid?: string,
  rand: () => number = Math.random,
): IdleLine | null {
  const all = (pick.source === 'keepsake' ? lines.keepsake : lines.objects[pick.key]?.lines) ?? [];
  const fresh = all.filter(([text]) => text !== avoid);
  const line = pickOne(fresh.length > 0 ? fresh : all, rand);
  return line ? { text: line[0], face: line[1] } : null;
}
