import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { contrastRatio, toHex } from '../../../../lib/color/rgb';
import { readScene } from '../../../../shared/media/scenes';
import { applyTheme, THEMES, type ThemeId } from '../../start/theme';
import { type Tovrin, useTovrin } from '../../store/index';
import { coreWithTimer } from '../../testing/fakeTimer';
import { aTask, aTimeOff, aView } from '../../testing/fixtures';
import { PanelView } from './PanelView';

const PICTURE = `data:image/svg+xml;base64,${btoa('<svg xmlns="http://www.w3.org/2000/svg" width="16" height="9"/>')}`;

/** The colour of a box, or of what it draws before its content; undefined while the scene shows through. */
function groundOf(element: Element): string | undefined {
  for (const part of [null, '::before']) {
    const { backgroundColor, content } = getComputedStyle(element, part);
    const probe = new OffscreenCanvas(1, 1).getContext('2d') as OffscreenCanvasRenderingContext2D;
    probe.fillStyle = backgroundColor;
    probe.fillRect(0, 0, 1, 1);
    const [r = 0, g = 0, b = 0, alpha] = probe.getImageData(0, 0, 1, 1).data;
    if (alpha === 255 && (!part || content !== 'none')) return toHex([r, g, b]);
  }
  return undefined;
}

/** Every text that can be read, with its contrast to the solid ground that it stands on; 0 over the scene itself. */
function texts(): [text: string, contrast: number][] {
  const region = document.querySelector('.panel-region') as Element;
  const walker = document.createTreeWalker(region, NodeFilter.SHOW_TEXT);
  const found: [string, number][] = [];
  while (walker.nextNode()) {
    const { textContent, parentElement } = walker.currentNode;
    const isSeen = parentElement?.checkVisibility({ opacityProperty: true, visibilityProperty: true });
    if (!textContent?.trim() || !parentElement || !isSeen || parentElement.closest('.sr-only, style')) continue;
    let ground: string | undefined;
    for (let box: Element | null = parentElement; box && box !== region && !ground; box = box.parentElement)
      ground = groundOf(box);
    const probe = new OffscreenCanvas(1, 1).getContext('2d') as OffscreenCanvasRenderingContext2D;
    probe.fillStyle = getComputedStyle(parentElement).color;
    probe.fillRect(0, 0, 1, 1);
    const [r = 0, g = 0, b = 0] = probe.getImageData(0, 0, 1, 1).data;
    found.push([textContent, ground ? contrastRatio(toHex([r, g, b]), ground) : 0]);
  }
  return found;
}

const RUNNING = { kind: 'focus', remaining: 600, total: 1500, isRunning: true } as const;
const task = aTask('Essay');
const STATES: Record<string, Partial<Tovrin>> = {
  idle: {},
  attached: { tasks: [task], activeId: task.id },
  running: { tasks: [task], activeId: task.id, timer: RUNNING },
  'a day off': { timeOff: aTimeOff({ timeOffDays: ['2026-03-04'] }) },
  minimalist: { minimalist: true },
};

test.each(Object.keys(STATES))('over a scene all is read in every theme: %s', async (name) => {
  coreWithTimer();
  const background = readScene({ id: 1, categoryId: 1, name: 'Tent', imageUrl: '/image', playable: true }) ?? null;
  useTovrin.setState({ background, backgroundImage: PICTURE, progression: aView({ title: 3 }), ...STATES[name] });
  await render(
    <div className="fixed inset-0">
      <PanelView />
    </div>,
  );
  await expect.poll(() => texts().length).toBeGreaterThan(2);
  for (const theme of Object.keys(THEMES) as ThemeId[]) {
    applyTheme(theme);
    // Colours may be on their way.
    await expect.poll(() => texts().filter(([, contrast]) => contrast < 4.5), { message: theme }).toEqual([]);
  }
});
