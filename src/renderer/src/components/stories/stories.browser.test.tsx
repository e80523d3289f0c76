/*
 * Plays a small story of three slides in a real browser and checks how it turns, holds, ends and
 * answers keys. `play` mounts the player and hands back counts of its callbacks. The first test
 * moves the clock by hand through `press` and `after`; the other two run in real time and wait by
 * polling.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { keepTimeStill, stopTime } from '../../../../../test/support/time';
import type { StoryDoc } from '../../../../shared/stories/document';
import { readSlides } from '../../../../shared/stories/slides';
import { useTovrin } from '../../store/index';
import { drawn } from '../../testing/later';
import { openPage } from '../../testing/openPage';
import { StoryPlayer } from './StoryPlayer';
import './stories.css';

const at = { x: 0.5, y: 0.5 };
const slide = (id: string, ms: number) => ({
  id,
  ms,
  elements: [{ type: 'text' as const, variant: 'title' as const, at, copy: { text: `Slide ${id}` } }],
});
/**
 * Slides one and three are short, so that their time can run out within a test. Slide two lasts a
 * minute and stays put while keys are tried on it.
 */
const STORY: StoryDoc = {
  schema: 1,
  source: 'local',
  id: 'test',
  kind: 'custom',
  title: { text: 'Test' },
  slides: [
    slide('one', 400),
    slide('two', 60_000),
    {
      ...slide('three', 400),
      elements: [
        { type: 'button', at, copy: { text: 'Nowhere' }, action: { kind: 'openPage', page: 'moon' } },
        { type: 'button', at, copy: { text: 'End' }, action: { kind: 'close' } },
        { type: 'text', at: { x: 0.5, y: 0.2 }, copy: { text: 'For members' }, when: 'signedIn' },
      ],
    },
  ],
};

async function play(startAt = 0) {
  await openPage();
  const told = { closed: 0, completed: 0 };
  await render(
    <div className="fixed inset-0 flex">
      <StoryPlayer
        id="test"
        slides={readSlides(STORY)}
        startAt={startAt}
        front
        leaving={false}
        onClose={() => (told.closed += 1)}
        onComplete={() => (told.completed += 1)}
      />
    </div>,
  );
  // The callbacks go on changing this same object, so a test reads the latest counts from it at
  // any time.
  return told;
}
const shows = (name: string) => expect.element(page.getByRole('heading', { name })).toBeVisible();
const zone = (name: string) => page.getByRole('button', { name, exact: true });
const press = async (name: string, ms: number) => {
  const target = zone(name).element();
  const say = (type: string) =>
    target.dispatchEvent(new PointerEvent(type, { bubbles: true, button: 0, pointerId: 1 }));
  // The browser throws when asked to capture a pointer that is not really down, and these events
  // are made by hand.
  vi.spyOn(target, 'setPointerCapture').mockReturnValue();
  say('pointerdown');
  await after(ms);
  say('pointerup');
};
const after = async (ms: number) => {
  await drawn();
  vi.advanceTimersByTime(ms);
};

test('slides turn by themselves; a short press turns them, a long one holds them', async () => {
  stopTime();
  keepTimeStill();
  const told = await play();
  await shows('Slide one');
  // 700 ms is past the 220 ms of a hold, so it does not turn the slide, and the time held does not
  // count against the slide's 400 ms. Of these, 300 then pass without a turn, and 200 more bring
  // it.
  await press('Next', 700);
  await after(300);
  await shows('Slide one');
  await after(200);
  await shows('Slide two');
  await press('Previous', 20);
  await shows('Slide one');
  await press('Next', 20);
  await shows('Slide two');
  expect(told).toEqual({ closed: 0, completed: 0 });
});

test('at its end a story is complete and stays; going on closes it, and does not complete it again', async () => {
  // There is no slide 7: the start is drawn back to the last one, which plays out its 400 ms and
  // completes the story.
  const told = await play(7);
  await expect.poll(() => told.completed).toBe(1);
  expect(told.closed).toBe(0);
  await expect.element(page.getByText('For members')).not.toBeInTheDocument();
  await expect.element(page.getByText('Nowhere')).not.toBeInTheDocument();
  await zone('End').click();
  expect(told).toEqual({ closed: 1, completed: 1 });
});

test('space pauses, but presses the button that the keyboard has reached; under a dialog no key is the story’s', async () => {
  const told = await play(1);
  await userEvent.keyboard(' ');
  await expect.element(zone('Play')).toBeVisible();
  // With the focus on a button, space must press that button and leave the pause alone. Slide one
  // outlasts its 400 ms here only because the story is still paused.
  (zone('Previous').element() as HTMLElement).focus();
  await userEvent.keyboard(' ');
  await shows('Slide one');
  // It comes while all else stands still.
  await expect.poll(() => getComputedStyle(document.querySelector('.story-parts') as Element).opacity).toBe('1');
  await expect.element(zone('Play')).toBeVisible();
  // Two dialogs are counted as open. The arrow and Escape must do nothing until both are closed
  // again.
  const undo = [useTovrin.getState().pushModal(), useTovrin.getState().pushModal()];
  await userEvent.keyboard('{ArrowRight}{Escape}');
  await shows('Slide one');
  for (const close of undo) close();
  await userEvent.keyboard('{ArrowRight}');
  await shows('Slide two');
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => told.closed).toBe(1);
});
