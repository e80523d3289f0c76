/*
 * Makes up the journey's backgrounds as small SVG drawings in data URLs, so no image files are
 * needed.
 */
import type { JourneyTier } from '../../../../../shared/media/scenes';
import type { Answers } from '../../../testing/fakeCore';

/**
 * Encoding is needed because a bare "#", as in the colours, would end the URL's data.
 */
const svg = (drawn: string, box: string) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${box}" width="320">${drawn}</svg>`)}`;

/**
 * Ids run on across tiers: sublevel 3 of tier 2 is 13. Sublevel 6 is left out in each tier, so ids
 * such as 6 and 16 do not occur.
 */
const tiers = Array.from({ length: 11 }, (_, index): JourneyTier => {
  const elements = [1, 2, 3, 4, 5, 7, 8, 9, 10].map((sublevel) => ({
    id: index * 10 + sublevel,
    x: 0.5,
    y: 0.3,
    scale: 0.1,
    z: 0,
    opacity: 1,
    sublevel,
    slot: 0,
    asset: { version: '1' },
    facePoint: { x: 0.5, y: 0.5 },
    visibleDesktop: true,
  }));
  // The last ones have no picture.
  return {
    tier: index + 1,
    image: { url: index < 8 ? `/backgrounds/${index + 1}/image` : '', version: '1' },
    elements,
  };
});

const world = (id: number) =>
  svg(
    `<path fill="hsl(${200 + id * 19} 45% 28%)" d="M0 0h160v90H0z"/><circle cx="${30 + id * 12}" cy="28" r="9" fill="#ffe9b0"/><path fill="hsl(${200 + id * 19} 50% 14%)" d="M0 70q80-16 160 0v20H0z"/>`,
    '160 90',
  );

/** Worlds, and a planet of another colour for each level. */
export const pictures: Answers['backgrounds'] = {
  journey: () => ({ ok: true, data: { tiers, currentTier: 4, currentSublevel: 2 } }),
  journeyScene: world,
  preview: world,
  // Neighbouring ids lie 47 degrees apart; hues past 360 wrap, so id 8 gives 376, which is 16.
  element: (id) => svg(`<circle cx="32" cy="32" r="18" fill="hsl(${id * 47} 70% 70%)"/>`, '64 64'),
};
