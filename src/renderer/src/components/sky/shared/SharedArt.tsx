/*
 * Draws a shared sky as its constellation, dated today in the user's time zone, or shows a
 * placeholder when nothing can be drawn.
 */
import { useMemo } from 'react';
import { today } from '../../../../../shared/days';
import { useTovrin } from '../../../store/index';
import type { SharedSky } from '../../../store/others/sharedSky';
import { useT } from '../../../useT';
import { ConstellationArt } from '../art/ConstellationArt';
import { SkyWithNoDrawing } from '../art/frames';
import { coopSkyDay } from './drawn';

/** The stars of a shared sky, or what stands in for them. */
export function SharedArt({ sky }: { sky: SharedSky }) {
  const t = useT();
  const zone = useTovrin((state) => state.tz);
  const day = useMemo(() => coopSkyDay(sky, today(zone)), [sky, zone]);
  // Catches both a null day, from unusable geometry, and a day without a lit star.
  if (!day?.dots.length) return <SkyWithNoDrawing finished={sky.state === 'discovered' || sky.state === 'failed'} />;
  // Follows the drawing, so a full sky that failed counts as discovered too.
  const state = day.discovered ? 'constellation.state.discovered' : 'constellation.state.building';
  return <ConstellationArt day={day} label={t(state)} />;
}
