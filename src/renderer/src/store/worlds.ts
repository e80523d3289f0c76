import {
  type JourneyElementData,
  type JourneyTier,
  journeySceneId,
  SUBLEVELS,
  TIERS,
} from '../../../shared/media/scenes';
import { clamp, isRecord, word } from '../../../shared/read';
import type { Tovrin } from './index';
import { keepPicture, readPicture } from './lastPictures';

/** The worlds of the journey: how much of each the user has reached, and its pictures. */

type Journey = Pick<Tovrin, 'progression' | 'journeyServerTier' | 'journeyServerSublevel' | 'journeyHiddenElements'>;

/** Where the user is; until their growth is known, where the service sees them. */
export const liveTier = ({ progression, journeyServerTier }: Journey): number =>
  clamp(progression?.title ?? journeyServerTier, 1, TIERS);

/** The things that stand in the world of a tier by now, the lowest first, without those that the user has hidden. */
export function visibleElements({ tier, elements }: JourneyTier, state: Journey): JourneyElementData[] {
  const sublevel = clamp(state.progression?.titleRank ?? state.journeyServerSublevel, 1, SUBLEVELS);
  const reached = tier < liveTier(state) ? SUBLEVELS : sublevel;
  const hidden = state.journeyHiddenElements[tier] ?? [];
  return elements
    .filter((one) => one.sublevel <= reached && one.asset && one.visibleDesktop && !hidden.includes(one.sublevel))
    .sort((one, other) => one.z - other.z);
}

/** The picture of a world that arrived last, of whatever tier: the next window shows it at once. */
export function readCachedJourneyScene(tier: number): string | undefined {
  const kept = readPicture('tovrin.lastJourneyScene');
  return isRecord(kept) && kept.tier === tier ? word(kept.url) : undefined;
}

/** The finer picture where there is one. Remembers what it answers; null when none can be had. */
export async function fetchWorld(world: JourneyTier): Promise<string | null> {
  const id = journeySceneId(world);
  if (id === null) return null;
  const { hdVersion, version } = world.image;
  const fetch = (version: string, hd: boolean) =>
    window.api.backgrounds.journeyScene(id, version, hd).catch(() => null);
  const url = (hdVersion && (await fetch(hdVersion, true))) || (await fetch(version, false));
  if (url) keepPicture('tovrin.lastJourneyScene', { tier: world.tier, url });
  return url;
}

export const fetchElement = ({ id, asset }: JourneyElementData): Promise<string | null> =>
  window.api.backgrounds.element(id, asset?.version).catch(() => null);
