/*
 * Drives the backgrounds view in a real browser page against a fake core with a catalogue of six
 * scenes. Each test calls open first, which renders the view beside the toast host and hands back
 * what the test may change or inspect: the answer of the catalogue and the spy for the way to the
 * journey. Assertions read both the page and the shared store, so a press is checked where it
 * shows and where it is kept.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { readBackgrounds } from '../../../../shared/media/scenes';
import { useTovrin } from '../../store/index';
import { fakeCore } from '../../testing/fakeCore';
import { ToastHost } from '../kit/ToastHost';
import { NO_WAYS, WaysContext } from '../panel/ways';
import { BackgroundsView } from './BackgroundsView';

const PICTURE = `data:image/svg+xml;base64,${btoa('<svg xmlns="http://www.w3.org/2000/svg" width="16" height="9"/>')}`;

/**
 * Category ids are the places in the list of names, so 'journey' is 4. The defaults come before
 * the spread, which lets a single scene override them, as Glimmer does with playable: false.
 */
const catalogue = readBackgrounds({
  categories: ['Scenes', 'nature', 'Themes', 'Flow Fields', 'journey'].map((name, id) => ({ id, name })),
  backgrounds: [
    { id: 1, categoryId: 0, name: 'Tent' },
    { id: 2, categoryId: 0, name: 'Train' },
    { id: 3, categoryId: 0, name: 'Lost' },
    { id: 4, categoryId: 1, name: 'Forest' },
    { id: 5, categoryId: 2, name: 'Nord', themeKey: 'nord' },
    { id: 6, categoryId: 4, name: 'Glimmer', isLeveling: true, tier: 2, playable: false, previewUrl: '/preview' },
  ].map((scene) => ({ imageUrl: '/image', imageVersion: 'page', playable: true, ...scene })),
});

const tile = (name: string) => page.getByRole('button', { name });
const tab = (name: string) => page.getByRole('tab', { name, exact: true });

async function open(answer: 'all' | 'nothing' = 'all') {
  // The fake catalogue reads this object anew on every call, so a test can turn a failure into a
  // success after rendering.
  const state = { has: answer === 'all' };
  const core = fakeCore({
    backgrounds: {
      catalog: () => (state.has && catalogue ? { ok: true, data: catalogue } : { ok: false, status: 0 }),
      reconcile: () => undefined,
      image: (id) => (id === 3 ? null : PICTURE),
      preview: () => PICTURE,
      imageResult: (id) => (id === 3 ? { ok: false, status: 0 } : { ok: true, url: PICTURE }),
    },
    prefs: { set: (patch) => patch },
  });
  const toJourney = vi.fn();
  // The journey alone leads to the spy; other names get a way that does nothing.
  const ways = { ...NO_WAYS, wayTo: (name: string) => (name === 'journey' ? toJourney : () => {}) };
  await render(
    <WaysContext value={ways}>
      <BackgroundsView onClose={() => {}} />
      <ToastHost />
    </WaysContext>,
  );
  return { core, state, toJourney };
}

test('scenes stand in their order, a locked one leads to its tier, and one that needs a network says so', async () => {
  const { toJourney } = await open();
  await expect.element(tab('Journey')).toHaveAttribute('aria-selected', 'true');
  expect(
    page
      .getByRole('tab')
      .elements()
      .map(({ textContent }) => textContent),
  ).toEqual(['Journey', 'Scenes', 'Nature']);
  await expect.element(tile('Glimmer')).toHaveTextContent('Level 11');
  await tile('Glimmer').click();
  expect(toJourney).toHaveBeenCalledWith({ tier: 2 });

  (tab('Journey').element() as HTMLElement).focus();
  // The arrow moves from Journey to Scenes, Tab goes on into the tiles, and Enter applies the
  // first of them, Tent.
  await userEvent.keyboard('{ArrowRight}{Tab}{Enter}');
  await expect.element(tile('Tent')).toHaveTextContent('Applied');
  expect(useTovrin.getState().chosenScene).toBe(1);

  // Scene 3 has no picture in the fake core, so applying it fails and Tent has to stay applied.
  await tile('Lost').click();
  await expect.element(page.getByText(/Not downloaded yet/)).toBeVisible();
  await expect.element(tile('Lost')).toHaveTextContent('Needs internet');
  await expect.element(tile('Tent')).toHaveTextContent('Applied');
});

test('scenes take turns in the order in which they are pressed, until none is left', async () => {
  const { state } = await open('nothing');
  await expect.element(page.getByText(/Could not reach/)).toBeVisible();
  state.has = true;
  await page.getByRole('button', { name: 'Try again' }).click();

  await page.getByRole('button', { name: 'Rotate the background' }).click();
  const dialog = page.getByRole('dialog');
  expect(
    dialog
      .getByRole('button')
      .elements()
      .map(({ textContent }) => textContent),
  ).toEqual(['', 'Tent', 'Train', 'Lost', 'Forest']);
  const pick = (name: string) => dialog.getByRole('button', { name }).click();
  // Pressed against the order of the catalogue, so that [2, 1] can only come from the order of the
  // presses.
  await pick('Train');
  await pick('Tent');
  expect(useTovrin.getState().backgroundLoop).toEqual([2, 1]);

  const slider = dialog.getByRole('slider', { name: 'Change every 1 min' });
  (slider.element() as HTMLElement).focus();
  await userEvent.keyboard('{ArrowRight}');
  // The name of the slider holds its value, so it is looked up again after the step; the focus
  // must have survived the change.
  await expect.element(dialog.getByRole('slider', { name: 'Change every 1.5 min' })).toHaveFocus();
  await pick('Train');
  await pick('Tent');
  // Pressing a chosen scene again takes it out. The interval outlives the empty loop: 1.5 minutes
  // are 90 seconds.
  expect(useTovrin.getState()).toMatchObject({ backgroundLoop: [], backgroundLoopSec: 90 });
});
