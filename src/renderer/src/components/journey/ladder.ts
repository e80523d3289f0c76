import {
  type JourneyElementData,
  type JourneyTier,
  type SceneMotion,
  SUBLEVELS,
  TIERS,
} from '../../../../shared/media/scenes';
import { clamp, text } from '../../../../shared/read';
import type { Tovrin } from '../../store/index';

/** Shared by the pages of the journey: the worlds, the things in them, and where somebody is. */

/** All worlds in their order. Of one that the service has not told, only its place is known. */
export const ladder = (worlds: readonly JourneyTier[]): JourneyTier[] =>
  Array.from(
    { length: TIERS },
    (_, index) =>
      worlds.find(({ tier }) => tier === index + 1) ?? {
        tier: index + 1,
        image: { url: '', version: '' },
        elements: [],
      },
  );

export const LEVELS_IN_TIER = Array.from({ length: SUBLEVELS }, (_, index) => index + 1);

/** The element that a sublevel brings: the first by its slot that has a picture. */
export const elementAt = (
  { elements }: Pick<JourneyTier, 'elements'>,
  sublevel: number,
): JourneyElementData | undefined =>
  elements.filter((element) => element.sublevel === sublevel && element.asset).sort((a, b) => a.slot - b.slot)[0];

export type TierState = 'done' | 'current' | 'locked';

export const tierState = (tier: number, current: number): TierState =>
  tier < current ? 'done' : tier === current ? 'current' : 'locked';

export const clampTier = (tier: number | undefined): number => clamp(Math.floor(tier ?? 1) || 1, 1, TIERS);

/** The tier of the user. Until their growth is known, the service says it. */
export const viewerTier = ({
  progression,
  journeyServerTier,
}: Pick<Tovrin, 'progression' | 'journeyServerTier'>): number => clampTier(progression?.title ?? journeyServerTier);

export const shareOf = (into: number, span: number): number => (span > 0 ? clamp(into / span, 0, 1) : 0);

const motionsOf = ({ motions, motion }: JourneyElementData): readonly SceneMotion[] =>
  motions?.length ? motions : motion ? [motion] : [];

/** A larger element is no star, even when it blinks. */
const STAR_MAX_SCALE = 0.07;

export const isPointOfLight = (element: JourneyElementData): boolean =>
  element.scale > 0 && element.scale <= STAR_MAX_SCALE && motionsOf(element).some(({ preset }) => preset === 'blink');

/** How wide it is in a sky that fills the window: that is 16:9, and covers it. */
export const skyWidthPx = ({ scale }: JourneyElementData): number =>
  Math.round(scale * Math.max(window.innerWidth, (window.innerHeight * 16) / 9));

/** The colour of an element whose picture is only its shape. */
export function tintOf({ motion }: JourneyElementData): string | undefined {
  if (motion?.params?.tint !== true) return undefined;
  const color = text(motion.params.color);
  return CSS.supports('color', color) ? color : '#ffffff';
}
