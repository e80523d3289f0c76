/*
 * Runs the real stage in a browser on a clock that the tests drive, and checks where pets stand,
 * who is settled in the room's memory and which names are shown. `show` replaces the animation
 * frames, `pass` plays them, and `feet` reads positions back from the layout in stage units. Tests
 * that pass the same `rooms` to two stages share its memory between them, as two windows would.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createVillageRooms } from '../../../../shared/village/rooms';
import { spots, viewport } from '../../../../shared/village/scene';
import { gaitFor } from '../../../../shared/village/walks';
import { VillageStage, type VillageStageProps } from './VillageStage';

/**
 * Odd ids have a named pet and even ones none; the blanks around the stream name have to be gone
 * when it is shown.
 */
const someone = (id: number) => ({ id, name: `Friend ${id}`, petName: id % 2 ? 'Pip' : null, streamName: ` F${id} ` });
const people = (...ids: number[]) => ids.map(someone);
const upTo = (count: number) => people(...Array.from({ length: count }, (_, n) => n + 1));

/** The stage, with a clock whose frames the test gives. */
async function show(given: Partial<VillageStageProps>) {
  const frames = new Map<number, FrameRequestCallback>();
  let asked = 0;
  // `set` answers the map, which is truthy, so the mock returns the new number as the frame's
  // handle.
  vi.spyOn(window, 'requestAnimationFrame').mockImplementation((frame) => frames.set(++asked, frame) && asked);
  vi.spyOn(window, 'cancelAnimationFrame').mockImplementation((frame) => void frames.delete(frame));
  const room = {
    meId: 9,
    myPet: null,
    myName: 'Me',
    roomKey: '3:5',
    rooms: createVillageRooms(),
    maxWidth: viewport.w,
  };
  // Each update starts again from `given`: what an earlier update passed is forgotten unless it is
  // passed again.
  const draw = (more: Partial<VillageStageProps>) => <VillageStage members={[]} {...room} {...given} {...more} />;
  const { rerender, container } = await render(draw({}));
  let now = 0;
  return {
    update: (more: Partial<VillageStageProps>) => rerender(draw(more)),
    /** Whether somebody still walks after it. */
    async pass(seconds: number, step = 0.05): Promise<boolean> {
      // One frame more than the time needs, since the first frame of a walk only starts its clock.
      // It ends early once no frame is waiting.
      for (let left = Math.round(seconds / step) + 1; left > 0 && frames.size > 0; left--) {
        now += 1000 * step;
        // Copied and cleared before they run, because each callback asks for its successor, which
        // belongs to the next round.
        const due = [...frames.values()];
        frames.clear();
        for (const frame of due) frame(now);
        await Promise.resolve();
      }
      // On a busy machine a while passes until it is drawn.
      for (let tries = 0; frames.size > 0 && tries < 20; tries++) await new Promise((drawn) => setTimeout(drawn, 5));
      // The stage cancels its loop when nobody walks, so an empty map means that all have arrived
      // or gone.
      return frames.size > 0;
    },
    /** Where a pet's feet are, in stage units. */
    feet(name: string) {
      const pet = page.getByRole('img', { name, exact: true }).query()?.closest('.village-pet');
      const [inner, outer] = [
        pet?.getBoundingClientRect(),
        container.querySelector('.village-box')?.getBoundingClientRect(),
      ];
      // Null for a pet that is not drawn, which `isSpot` answers with false.
      if (!inner || !outer) return null;
      // Undoes the shift that the stage gives a pet. This holds only at full scale, hence the
      // `maxWidth` above.
      const x = (inner.left + inner.right) / 2 - outer.left + viewport.x;
      return { x: Math.round(x), y: Math.round(inner.bottom - outer.top + viewport.y) };
    },
  };
}

const isSpot = (at: { x: number; y: number } | null) => spots.some(({ x, y }) => x === at?.x && y === at?.y);
const ENTRANCE = { x: 811, y: 769 };

test('who was there sits, the user walks in, and whoever turns round finds their spot free', async () => {
  const rooms = createVillageRooms();
  const stage = await show({ members: people(3, 5, 9), rooms });
  // In a room not shown before, others stand at once; only the user comes in from the entrance.
  expect([isSpot(stage.feet('Friend 3')), isSpot(stage.feet('Friend 5'))]).toEqual([true, true]);
  expect(stage.feet('Me')).toEqual(ENTRANCE);
  expect([...rooms.roomMemory('3:5').settled]).toEqual([3, 5]);

  // A busy window is no leap.
  await stage.pass(2, 2);
  const far = stage.feet('Me') ?? ENTRANCE;
  expect(Math.hypot(far.x - ENTRANCE.x, far.y - ENTRANCE.y)).toBeLessThan(0.1 * gaitFor(9).speed + 1);
  expect(await stage.pass(15)).toBe(false);
  expect(isSpot(stage.feet('Me'))).toBe(true);
  expect([...rooms.roomMemory('3:5').settled]).toEqual([3, 5, 9]);

  const home = stage.feet('Friend 3');
  await stage.update({ members: people(5, 9), rooms });
  expect(await stage.pass(0.5)).toBe(true);
  expect(stage.feet('Friend 3')).not.toEqual(home);
  // Friend 4 is new and listed before Friend 3, yet must not get the spot that Friend 3 had.
  await stage.update({ members: people(5, 9, 4, 3), rooms });
  expect(await stage.pass(15)).toBe(false);
  expect(stage.feet('Friend 3')).toEqual(home);
  await stage.update({ members: people(9), rooms });
  await stage.pass(15);
  expect(page.getByRole('img').elements()).toHaveLength(1);
});

test('where nobody looks nobody walks, and another window shows everybody in place', async () => {
  document.documentElement.toggleAttribute('data-unseen', true);
  // Registered at once, so that the mark does not stay for other tests when this one fails.
  onTestFinished(() => void document.documentElement.toggleAttribute('data-unseen', false));
  const rooms = createVillageRooms();
  const stage = await show({ members: people(3, 9), rooms });
  const mine = stage.feet('Me');
  expect(isSpot(mine)).toBe(true);
  await stage.update({ members: people(9), rooms });
  expect(stage.feet('Friend 3')).toBeNull();
  document.documentElement.toggleAttribute('data-unseen', false);
  // A second stage has walkers of its own, but the shared memory has the user as settled, so no
  // walk begins.
  const other = await show({ members: people(9), rooms });
  expect(await other.pass(0)).toBe(false);
});

// Beyond the twelve, eight fit as avatars: 21 people leave nine, shown as eight and "+1", while 15
// leave three and no count.
test.each([
  [12, null, 0],
  [15, '', 3],
  [21, '+1', 8],
])('of %i people twelve have a spot', async (count, more, avatars) => {
  await show({ members: upTo(count), meId: null });
  const pets = page.getByRole('img').elements();
  expect(pets.filter((pet) => pet.closest('.village-pet'))).toHaveLength(12);
  expect(pets.filter((pet) => !pet.closest('.village-pet'))).toHaveLength(avatars);
  if (more) await expect.element(page.getByText(more, { exact: true })).toBeVisible();
});

test('people are called as they want to be where others may be watching', async () => {
  const stage = await show({ members: people(1, 2, 9) });
  const tipOver = async (name: string) => {
    await userEvent.hover(page.getByRole('img', { name, exact: true }), { force: true });
    return page.getByRole('tooltip').query()?.textContent;
  };
  // The user has to arrive first, so that no pet is moving under the pointer.
  await stage.pass(15);
  expect([await tipOver('Friend 1'), await tipOver('Friend 2')]).toEqual(['Pip (Friend 1)', 'Friend 2']);
  await stage.update({ streaming: true });
  expect(await tipOver('F1')).toBe('F1');
  expect(page.getByText('Me').query()).toBeNull();
  // `streaming` is not passed again and so falls away: the full name is back, now as visible text.
  await stage.update({ overlay: true, meId: null });
  await expect.element(page.getByText('Friend 2', { exact: true })).toBeVisible();
});
