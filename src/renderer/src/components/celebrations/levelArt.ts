import { useEffect } from 'react';
import type { JourneyElementData, JourneyTier } from '../../../../shared/media/scenes';
import { LAST_LADDER_LEVEL, sublevelOfLevel, tierOfLevel } from '../../../../shared/progression/journey';
import { useTovrin } from '../../store/index';
import { elementAt } from '../journey/ladder';
import { elementPicture, loadThumb } from '../scenes/thumbs';

/** The element that a level adds to the sky, if it is known and has a picture. */
export function elementForLevel(worlds: readonly JourneyTier[], level: number): JourneyElementData | undefined {
  const world = level <= LAST_LADDER_LEVEL && worlds.find(({ tier }) => tier === tierOfLevel(level));
  return world ? elementAt(world, sublevelOfLevel(level)) : undefined;
}

const LEVELS_AHEAD = 2;
const DELAY_MS = 4000;
const IDLE_WITHIN_MS = 20_000;

/** Fetches what the next levels bring while nothing else goes on, so that it is there when they are reached. */
export function useLevelArtAhead(): void {
  const worlds = useTovrin((state) => state.journeyTiers);
  const level = useTovrin((state) => state.progression?.overallLevel);
  useEffect(() => {
    if (!level || worlds.length === 0) return;
    let isOver = false;
    let idle: number | undefined;
    const fetch = async () => {
      for (let ahead = 1; ahead <= LEVELS_AHEAD && !isOver; ahead++) {
        const element = elementForLevel(worlds, level + ahead);
        const picture = element && elementPicture(element);
        if (picture) await loadThumb(picture).catch(() => null);
      }
    };
    const timer = setTimeout(() => {
      idle = requestIdleCallback(() => void fetch(), { timeout: IDLE_WITHIN_MS });
    }, DELAY_MS);
    return () => {
      isOver = true;
      clearTimeout(timer);
      if (idle !== undefined) cancelIdleCallback(idle);
    };
  }, [worlds, level]);
}
