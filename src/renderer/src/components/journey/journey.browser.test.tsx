/*
 * Renders both journeys in a real browser against a fake core, and checks what the user sees,
 * which pictures are asked for and where the focus goes. Each of the rendering tests calls
 * coreWith with a version of its own, so that pictures cached by an earlier test do not answer for
 * it. Progression is put straight into the store, and the worlds arrive through the faked calls.
 * The last test needs no rendering and checks the helpers of the ladder.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { BackgroundScene, JourneyElementData, JourneyTier } from '../../../../shared/media/scenes';
import { useTovrin } from '../../store/index';
import { type Answers, fakeCore } from '../../testing/fakeCore';
import { aView } from '../../testing/fixtures';
import { OriginDialog } from '../kit/OriginDialog';
import { JourneyView } from './JourneyView';
import { isPointOfLight, skyWidthPx, tintOf } from './ladder';
import { ProfileJourney } from './ProfileJourney';

/**
 * A picture inside its own address, so that it loads without a network.
 */
const DOT = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><circle r="9"/></svg>')}`;

const anElement = (id: number, more: Partial<JourneyElementData> = {}): JourneyElementData => ({
  id,
  x: 0.5,
  y: 0.5,
  scale: 0.2,
  z: 0,
  opacity: 1,
  sublevel: 1,
  slot: 0,
  asset: { version: '1' },
  facePoint: { x: 0.5, y: 0.5 },
  visibleDesktop: true,
  ...more,
});

/** The worlds as of a version. Pictures that an earlier test has fetched are still known. */
const worlds = (version: string) =>
  Array.from({ length: 11 }, (_, index): JourneyTier => {
    // Ids follow the tier: tier 3 has 21, 22, 26 and 27. The first two share sublevel 1, and the
    // last has no asset.
    const id = index * 10;
    const asset = { version };
    return {
      tier: index + 1,
      image: { url: `/backgrounds/${index + 1}/image`, version, previewVersion: version },
      elements: [
        anElement(id + 1, { asset, slot: 2 }),
        anElement(id + 2, { asset, slot: 1 }),
        anElement(id + 6, { asset, sublevel: 6 }),
        anElement(id + 7, { sublevel: 7, asset: null }),
      ],
    };
  }).reverse();

/**
 * Only the fields that the tier and its button read, hence the cast.
 */
const sky = { id: 3, isLeveling: true, tier: 3, playable: true, imageUrl: 'x', imageVersion: '1' } as BackgroundScene;

/**
 * The answers in `more` come last and replace the defaults.
 */
const coreWith = (version: string, more: Answers['backgrounds'] = {}) =>
  fakeCore({
    backgrounds: {
      // The highest tier comes first in this answer, while the chips are expected from tier 1
      // upwards, so the order is the ladder's work.
      journey: () => ({ ok: true, data: { tiers: worlds(version), currentTier: 2, currentSublevel: 4 } }),
      journeyReconcile: () => {},
      journeyScene: () => DOT,
      preview: () => DOT,
      // The id at the end of the address lets a test see which element was drawn.
      element: (id) => `${DOT}#${id}`,
      imageResult: () => ({ ok: true, url: DOT }),
      ...more,
    },
  });

/**
 * Level 25 gives tier 3, rank 5. At 30 the remainder is 0, which becomes rank 10 of tier 3 and not
 * rank 0 of the next.
 */
const at = (level: number) =>
  aView({
    overallLevel: level,
    title: Math.ceil(level / 10),
    titleRank: level % 10 || 10,
    overallIntoLevel: 62,
    overallSpan: 100,
  });

const chips = () => [...document.querySelectorAll('.tier-chip')].map(({ textContent }) => textContent);
const cell = (level: number) => document.querySelector(`[data-level="${level}"]`);
/**
 * Exact, as "Level 2" would otherwise also match "Level 21". It finds nothing where the cell is a
 * plain span.
 */
const levelButton = (level: number) => page.getByRole('button', { name: `Level ${level}`, exact: true });

test('the journey marks the place of the user and the way on; a sky that was reached is chosen, and what stands in it hidden', async () => {
  coreWith('own');
  // The service answers tier 2, but the progression says level 25, and tier 3 is what the page
  // must show.
  useTovrin.setState({ progression: at(25), backgroundsCatalog: { categories: [], backgrounds: [sky] } });
  await render(<JourneyView onClose={() => {}} scrollTo={{ level: 26 }} />);
  await vi.waitFor(() => expect(cell(26)?.querySelector('.element-art')).toBeTruthy());
  expect(chips()).toEqual(['Complete', 'Complete', 'You are here', ...Array(8).fill('Locked')]);
  // Reached, not next, and without an element: no state adds a class.
  expect(cell(25)?.className).toBe('level-cell');
  await expect.element(levelButton(26)).toBeInViewport();
  // 62 of 100 gives the percentage; the last part is there because the picture has loaded.
  await expect.element(levelButton(26)).toHaveAccessibleDescription('Locked, 62%, See it bigger');
  // Of two on one level the first slot shows.
  expect(cell(21)?.querySelector('img')?.src).toContain('#22');

  await page.getByRole('button', { name: 'Use this sky as your background' }).click();
  await vi.waitFor(() => expect(cell(21)?.className).toContain('is-in-sky'));
  // Opened by key from a focused button, so that the return of the focus can be checked after
  // Escape.
  (levelButton(21).element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  const dialog = page.getByRole('dialog', { name: 'Level 21 - Star I' });
  await dialog.getByRole('button', { name: 'Shown in your sky (click to hide)' }).click();
  await expect.element(dialog.getByRole('button', { name: 'Hidden (click to show in your sky)' })).toBeVisible();
  // Kept by tier and sublevel: level 21 is sublevel 1 of tier 3.
  expect(useTovrin.getState().journeyHiddenElements).toEqual({ 3: [1] });
  await userEvent.keyboard('{Escape}');
  await expect.element(levelButton(21)).toHaveFocus();
  expect(cell(21)?.className).toContain('is-hidden');

  await levelButton(26).click();
  await expect.element(page.getByRole('dialog').getByText('Locked')).toBeVisible();
  // Level 26 is not reached, so the button that hides or shows is absent and a single one remains.
  expect(page.getByRole('dialog').getByRole('button').elements()).toHaveLength(1);
});

test('a world that the service does not know the user to have reached shows its preview', async () => {
  // The whole world is refused, so the scene has to ask for the preview, which still answers.
  coreWith('ahead', { journeyScene: () => null });
  useTovrin.setState({ progression: at(5) });
  await render(<JourneyView onClose={() => {}} />);
  await vi.waitFor(() => expect(document.querySelector('.tier.is-current .tier-scene > img')).toBeTruthy());
});

test('without the service there is still the ladder, and where the user is', async () => {
  coreWith('none', { journey: () => ({ ok: false, status: 0 }) });
  await render(<JourneyView onClose={() => {}} />);
  // A failed answer must end the waiting too.
  await vi.waitFor(() => expect(document.querySelector('[aria-busy="true"]')).toBeNull());
  expect(chips()).toEqual(['You are here', ...Array(10).fill('Locked')]);
  // Eleven tiers with ten levels each, built without any worlds from the service.
  expect(document.querySelectorAll('.level-cell')).toHaveLength(110);
  await vi.waitFor(() => expect(document.querySelectorAll('.tier-scene svg').length).toBeGreaterThan(0));
  // With no picture and nothing to choose, a cell of one's own journey is no button.
  expect(levelButton(1).elements()).toHaveLength(0);
});

test('the journey of somebody else is theirs, but gives away no world that the user has not seen', async () => {
  // Element 22 is the one that level 21 shows, so that level has an element but never a picture.
  const core = coreWith('theirs', { element: (id) => (id === 22 ? null : DOT) });
  // Level 11 puts the viewer in tier 2, one below Lea.
  useTovrin.setState({ progression: at(11) });
  const onBack = vi.fn();
  const onClose = vi.fn();
  await render(
    <OriginDialog ariaLabel="Lea" className="relative h-[500px]" onClose={onClose}>
      <ProfileJourney
        name="Lea"
        level={25}
        title={3}
        rank={5}
        into={1}
        span={0}
        onBack={onBack}
        onCloseDialog={() => {}}
      />
    </OriginDialog>,
  );
  await vi.waitFor(() => expect(cell(26)?.querySelector('.element-art')).toBeTruthy());
  expect(chips().slice(0, 4)).toEqual(['Complete', 'Complete', 'They are here', 'Locked']);
  // Nobody has pressed it: the next level after 25 is chosen from the start.
  await expect.element(levelButton(26)).toHaveAttribute('aria-pressed', 'true');
  await expect.element(levelButton(26)).toBeInViewport();
  // Whole worlds are asked for only up to the viewer's tier 2, though Lea stands in tier 3.
  expect(core.sent('backgrounds.journeyScene').map(([id]) => id)).toEqual([1, 2]);
  // Only the tier that is open has shown what is in it.
  expect(core.sent('backgrounds.element').every(([id]) => Math.ceil(Number(id) / 10) === 3)).toBe(true);

  // Without a picture it is chosen, and nothing opens.
  await levelButton(21).click();
  await expect.element(levelButton(21)).toHaveAttribute('aria-pressed', 'true');
  // The one that is left is the profile's own dialog around the journey.
  expect(page.getByRole('dialog').elements()).toHaveLength(1);
  // Tier 3 is the open one, so this press folds it and leaves none open.
  await page.getByRole('button', { name: /^Star/ }).click();
  expect(page.getByRole('button', { expanded: true }).elements()).toHaveLength(0);
  await userEvent.keyboard('{Escape}');
  // Without reduced motion the call comes only after the closing delay, so it has to be waited
  // for.
  await vi.waitFor(() => expect(onBack).toHaveBeenCalledOnce());
  // Escape takes away the journey alone, and the profile below it stays.
  expect(onClose).not.toHaveBeenCalled();
});

test('a star is small and blinks, a tint is a colour and nothing else', () => {
  const blink = { preset: 'blink' };
  const isStar = (more: Partial<JourneyElementData>) => isPointOfLight(anElement(1, more));
  // 0.07 is the largest scale that still counts; an empty list of motions leaves the single motion
  // in force.
  expect(isStar({ scale: 0.07, motion: blink, motions: [] })).toBe(true);
  expect(isStar({ scale: 0.071, motion: blink })).toBe(false);
  // A list with something in it outweighs the single motion, so the blink no longer counts.
  expect(isStar({ scale: 0.05, motion: blink, motions: [{ preset: 'drift' }] })).toBe(false);
  // The sky covers the window at 16 to 9: in one of 1280 by 900 it is 1600 wide, and a scale of
  // 0.05 gives 80 pixels.
  expect(skyWidthPx(anElement(1, { scale: 0.05 }))).toBe(
    Math.round(0.05 * Math.max(innerWidth, (innerHeight * 16) / 9)),
  );
  const tint = (color: unknown) => tintOf(anElement(1, { motion: { preset: 'blink', params: { tint: true, color } } }));
  // Whatever is not a plain colour becomes white, so an address never gets into the style.
  expect([tint('#ff0000'), tint(7), tint('url(https://example.org)')]).toEqual(['#ff0000', '#ffffff', '#ffffff']);
});
