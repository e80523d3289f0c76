import { create } from 'zustand';
import type { Day } from '../../../../../shared/days';
import type { SkyDay } from '../../../../../shared/sky/sky';
import type { SharedSky } from '../../../store/others/sharedSky';
import { onScopeChange, type ScopeTicket, scopeCurrent, scopeTicket, settledTicket } from '../../../sync/scope';
import { profileShown } from './tiles';

/**
 * The user's past skies as this page last read them, so that they hang there at once when the gallery opens again. With them
 * lies whether each is on the user's profile: a choice holds on every screen at once, and no read that began before it turns
 * it back.
 *
 *     const ticket = await settledWallTicket();
 *     keepDays(ticket, await window.api.constellation.list());
 */

/** A day of the user's own is named by its date, a shared sky by its number. */
export type PinId = Day | number;

interface Wall {
  /** Undefined until they were read. */
  days?: readonly SkyDay[];
  skies?: readonly SharedSky[];
  /** How many nights the gallery shows. */
  visible: number;
  /** Those that are known; they count before what the skies say themselves. */
  pins: ReadonlyMap<PinId, boolean>;
}

/** So many come at a time. */
export const GALLERY_PAGE = 20;

const emptyWall = (): Wall => ({ days: undefined, skies: undefined, visible: GALLERY_PAGE, pins: new Map() });

export const useWall = create<Wall>()(emptyWall);

export interface WallTicket {
  readonly scope: ScopeTicket;
  readonly at: number;
}

let clock = 0;
const stamp = (): number => {
  clock += 1;
  return clock;
};

interface Write {
  /** How many are under way. */
  pending: number;
  at: number;
  /** The state of the other side. */
  held: boolean;
  last: Promise<unknown>;
}
const writes = new Map<PinId, Write>();
/** When the question was asked whose answer hangs there. */
const kept = { days: 0, skies: 0 };

export const wallTicket = (): WallTicket => ({ scope: scopeTicket(), at: stamp() });

/** As soon as no change of user is under way. */
export const settledWallTicket = async (): Promise<WallTicket> => ({ scope: await settledTicket(), at: stamp() });

/** Whether a read tells what the user has not changed since. */
function mayPin({ scope, at }: WallTicket, id: PinId): boolean {
  const write = writes.get(id);
  return scopeCurrent(scope) && (!write || (write.pending === 0 && write.at < at));
}

function notePins(ticket: WallTicket, read: readonly (readonly [PinId, boolean | undefined])[]): void {
  const { pins } = useWall.getState();
  const news = read.filter(([id, on]) => on !== undefined && pins.get(id) !== on && mayPin(ticket, id));
  if (news.length > 0) useWall.setState({ pins: new Map([...pins, ...(news as [PinId, boolean][])]) });
}

const isNewest = ({ scope, at }: WallTicket, list: keyof typeof kept): boolean => {
  if (!scopeCurrent(scope) || at < kept[list]) return false;
  kept[list] = at;
  return true;
};

/** Whether the days are for the present user, and no newer ones are there. */
export function keepDays(ticket: WallTicket, days: readonly SkyDay[]): boolean {
  if (!isNewest(ticket, 'days')) return false;
  useWall.setState({ days });
  notePins(
    ticket,
    days.map((day) => [day.date, profileShown({ key: '', kind: 'solo', when: day.date, day })]),
  );
  return true;
}

export function keepSkies(ticket: WallTicket, skies: readonly SharedSky[]): boolean {
  if (!isNewest(ticket, 'skies')) return false;
  useWall.setState({ skies });
  notePins(
    ticket,
    skies.map(({ id, showOnProfile }) => [id, showOnProfile]),
  );
  return true;
}

/** The list with one of its skies as it was found when it was opened. Fields that this did not tell stay. */
function foldOpenedSky(skies: readonly SharedSky[], opened: SharedSky | undefined): readonly SharedSky[] {
  if (!opened || !skies.some(({ id }) => id === opened.id)) return skies;
  const { state, redacted, showOnProfile } = opened;
  const artName = redacted ? undefined : opened.artName;
  return skies.map((sky) => {
    if (sky.id !== opened.id) return sky;
    const geometry = opened.geometry ?? sky.geometry;
    const shapeName = opened.shapeName ?? sky.shapeName;
    return { ...sky, seen: true, state, geometry, artName, shapeName, redacted, showOnProfile };
  });
}

/** A sky was opened: it hangs there as it is now. */
export const noteOpened = (opened: SharedSky | undefined): void =>
  useWall.setState(({ skies }) => ({ skies: skies && foldOpenedSky(skies, opened) }));

export const keepVisible = (visible: number): void => useWall.setState({ visible });

/** Notes the answer about one sky. Take the ticket before it is asked for. */
export const noteSkyPin = (ticket: WallTicket, id: number, on: boolean | undefined): void =>
  notePins(ticket, [[id, on]]);

const setPin = (id: PinId, on: boolean): void => useWall.setState(({ pins }) => ({ pins: new Map(pins).set(id, on) }));

/**
 * Turns the eye of a sky. It shows at once, and turns back when `send` fails; the caller tells the user. Several
 * presses are sent one after the other.
 */
export async function togglePin(id: PinId, shown: boolean, send: (on: boolean) => Promise<unknown>): Promise<void> {
  const before = useWall.getState().pins.get(id) ?? shown;
  const write = writes.get(id) ?? { pending: 0, at: 0, held: before, last: Promise.resolve() };
  if (write.pending === 0) write.held = before;
  writes.set(id, write);
  write.pending += 1;
  setPin(id, !before);
  const sent = write.last.then(() => {
    if (writes.get(id) !== write) return undefined;
    return send(!before);
  });
  write.last = sent.catch(() => undefined);
  try {
    await sent;
    write.held = !before;
  } finally {
    write.pending -= 1;
    write.at = stamp();
    // Of a user who has gone nothing is shown any more.
    if (write.pending === 0 && writes.get(id) === write) setPin(id, write.held);
  }
}

export function resetWall(): void {
  writes.clear();
  useWall.setState(emptyWall());
}
onScopeChange(resetWall);
