import type { StoryBackground } from '../../../../shared/stories/document';

/** Whether the ground is light or dark; `unknown` may be anything. The styles give each its ink. */
export type GroundTone = 'light' | 'dark' | 'unknown';

interface Around {
  themeIsLight: boolean;
  /** The picture of its scene is there. */
  sceneShown: boolean;
}

export function groundTone(background: StoryBackground | undefined, { themeIsLight, sceneShown }: Around): GroundTone {
  const theme = themeIsLight ? 'light' : 'dark';
  if (background?.kind === 'solid' || background?.kind === 'gradient') return background.tone ?? theme;
  if (background?.kind === 'scene' && sceneShown) return background.tone ?? 'unknown';
  return theme;
}
