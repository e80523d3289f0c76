import { isDeepStrictEqual } from 'node:util';
import type { Day } from '../../shared/days';
import type { Moment } from '../../shared/moments';
import { own } from '../../shared/read';
import { buildConstellation } from '../../shared/sky/build';
import { frozenOf, isProvisional } from '../../shared/sky/day';
import { dotsToMoments, unionMomentsById } from '../../shared/sky/moments';
import type { SkyDay, SkyMoment } from '../../shared/sky/sky';
import { isTakenBack, readTakenBack } from '../../shared/sky/takenBack';
import { type SkyDocument, withDay } from './document';

/** The moments that light a day: those that are logged here, and those that other devices have put into its sky. */
export function momentsOf(skies: SkyDocument, day: SkyDay, logged: readonly Moment[]): SkyMoment[] {
  const takenBack = readTakenBack(skies.deletedMomentIds);
  const stays = (moment: SkyMoment) => !isTakenBack(takenBack, moment);
  return unionMomentsById(logged.filter(stays), dotsToMoments(day.dots).filter(stays));
}

interface Grown {
  /** The same document when nothing has changed. */
  skies: SkyDocument;
  day: SkyDay;
  /** The service is to be told that the shape was found. */
  retires: boolean;
  /** The shape was found just now, for the first time on this device. */
  discovers: boolean;
}

/**
 * Puts the day into the document as its moments light it now. A past day may still be discovered, but nobody celebrates
 * that, and it never loses a dot: its moments may have left the log.
 */
export function growSky(skies: SkyDocument, day: SkyDay, logged: readonly Moment[], past: boolean): Grown {
  const { date, shapeId, rescued } = day;
  const frozen = frozenOf(day);
  const sky =
    frozen && buildConstellation(frozen.shape, momentsOf(skies, day, logged), { seed: frozen.seed, date, rescued });
  if (!sky || (past && sky.dots.length < day.dots.length)) {
    return { skies: put(skies, day), day, retires: false, discovers: false };
  }
  const { dots, lines, discovered, perfected } = sky;
  const retires = discovered && !isProvisional(day) && day.retiredShapeId !== shapeId;
  const discovers = !past && discovered && !day.discovered && !skies.celebrated.includes(date);
  const grown = { ...day, dots, lines, discovered, perfected, ...(retires && { retiredShapeId: shapeId }) };
  let next = put(skies, grown);
  const others = (dates: readonly Day[]) => dates.filter((other) => other !== date);
  if (retires) next = { ...next, pendingRetire: [...others(next.pendingRetire), date] };
  if (discovers) next = { ...next, celebrated: [...next.celebrated, date] };
  // Lost with a moment that was taken back, it is celebrated anew when it is found again.
  if (day.discovered && !discovered) next = { ...next, celebrated: others(next.celebrated) };
  return { skies: next, day: grown, retires, discovers };
}

const put = (skies: SkyDocument, day: SkyDay): SkyDocument =>
  isDeepStrictEqual(day, own(skies.days, day.date)) ? skies : withDay(skies, day);
