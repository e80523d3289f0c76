/*
 * Finds the picture and motions behind a slide, and fetches the pictures of a whole story ahead of
 * time. Both hooks look up the scene in the store's catalog with `rowFor` and load through
 * `loadScene`, which keeps each address in `pictures`, shared by all stories. So a slide whose
 * picture was fetched early has it at its first render.
 */
import { useEffect, useState } from 'react';
import type { BackgroundScene, SceneMotion } from '../../../../shared/media/scenes';
import { asLayers, type StoryBackground } from '../../../../shared/stories/document';
import type { Slide } from '../../../../shared/stories/slides';
import { type Tovrin, useTovrin } from '../../store/index';

/** The picture behind a slide, and what moves in it. */
export interface StoryScene {
  url: string | undefined;
  layers: readonly SceneMotion[];
}
const NO_SCENE: StoryScene = { url: undefined, layers: [] };

/** By scene and version. A picture that could not be had is asked for again. */
const pictures = new Map<string, string>();
const keyOf = ({ id, imageVersion }: BackgroundScene) => `${id}__${imageVersion}`;

async function loadScene(row: BackgroundScene): Promise<string | undefined> {
  const key = keyOf(row);
  const known = pictures.get(key);
  if (known) return known;
  // A failed request becomes null and is not stored, so the next call for the same scene tries
  // again.
  const url = await window.api.backgrounds.image(row.id, row.imageVersion).catch(() => null);
  if (url) pictures.set(key, url);
  return url ?? undefined;
}

/** A row without a version has no picture. */
const rowFor = ({ backgroundsCatalog }: Tovrin, background: StoryBackground | undefined) =>
  background?.kind === 'scene'
    ? backgroundsCatalog?.backgrounds.find(({ id, imageVersion }) => id === background.backgroundId && imageVersion)
    : undefined;

export function useStoryScene(background: StoryBackground | undefined): StoryScene {
  const row = useTovrin((state) => rowFor(state, background));
  // The value is never read. Setting it makes the component render again, since a change in
  // `pictures` alone does not, and that render finds the new address.
  const [, setArrived] = useState('');
  useEffect(() => {
    if (!row) return;
    let late = false;
    void loadScene(row).then((url) => {
      if (url && !late) setArrived(keyOf(row));
    });
    return () => {
      late = true;
    };
  }, [row]);
  if (!row || background?.kind !== 'scene') return NO_SCENE;
  // `url` is undefined until the picture has arrived, while the layers are there at once. Motions
  // set by the story replace those of the scene; they are not added to them.
  return {
    url: pictures.get(keyOf(row)),
    layers: background.motions ? asLayers(background.motions) : row.motions,
  };
}

/** Fetches the pictures of all slides before they come up. */
export function useStoryScenes(slides: readonly Slide[]): void {
  const catalog = useTovrin((state) => state.backgroundsCatalog);
  const hasScene = slides.some(({ background }) => background?.kind === 'scene');
  useEffect(() => {
    if (!hasScene) return;
    const state = useTovrin.getState();
    // Without a catalog no scene can be looked up, so it is asked for first. Its arrival changes
    // `catalog` and runs this effect again, which then fetches the pictures.
    if (!catalog) return void state.loadBackgrounds().catch(() => undefined);
    for (const { background } of slides) {
      const row = rowFor(state, background);
      if (row) void loadScene(row);
    }
  }, [slides, hasScene, catalog]);
}
