/*
 * Keeps the pets of one room and moves them, leaving React only the question of who is drawn. A
 * change of members goes through `seat` to a placement and through `follow` into the shared
 * `walkers` map, which is changed in place, so each such change has to be followed by a redraw.
 * While somebody walks, a frame loop advances the map with `walkOn` and writes styles straight to
 * the elements registered through `place`. After every render a last effect poses all registered
 * elements, walking or not.
 */
import { useLayoutEffect, useReducer, useRef, useState, useSyncExternalStore } from 'react';
import { viewport } from '../../../../shared/village/scene';
import { seat } from '../../../../shared/village/seat';
import { pointAt, STANDING, stepAt } from '../../../../shared/village/walks';
import { usePageMark, useReducedMotion } from '../../pageMarks';
import type { VillageStageProps } from './VillageStage';
import { follow, type VillageWalker, type Walkers, walkOn, walks } from './walkers';

/** After a window was busy, pets walk on where they were. */
const LONGEST_STEP = 0.05;

const followHidden = (listener: () => void) => {
  document.addEventListener('visibilitychange', listener);
  return () => document.removeEventListener('visibilitychange', listener);
};

/** Where nobody sees it, or somebody wants rest, pets are simply where they belong. */
function useWalking(): boolean {
  const hidden = useSyncExternalStore(followHidden, () => document.hidden);
  const [unseen, still] = [usePageMark('data-unseen'), useReducedMotion()];
  // When this turns false in mid-walk, the walk is finished in one step rather than paused.
  return !(hidden || unseen || still);
}

type Part = 'pet' | 'tag';

/** All in shares of the pet's own box, so that nothing has to be measured. */
function pose(walker: VillageWalker, part: Part, element: HTMLElement): void {
  const { spot, dist, gait } = walker;
  const { x, y } = pointAt(spot, dist);
  const share = (length: number) => `${((100 * length) / spot.w).toFixed(2)}%`;
  // The feet are the middle of the box's lower edge, hence half a width off x and a whole one off
  // y; the box has to be a square of side `spot.w`. With w 100 and x 250 right of the viewport's
  // edge, the shift is (250 - 50) / 100 = 200%.
  element.style.transform = `translate(${share(x - viewport.x - spot.w / 2)}, ${share(y - viewport.y - spot.w)})`;
  if (part === 'tag') return;
  const { lift, across, up, rise } = walks(walker) ? stepAt(gait, dist) : STANDING;
  // The order of the children matters: first the shadow, then the body.
  const [shadow, body] = element.children as unknown as HTMLElement[];
  if (body) body.style.transform = lift || across !== 1 ? `translateY(${share(-lift)}) scale(${across}, ${up})` : '';
  if (shadow) {
    shadow.style.transform = rise ? `scale(${1 - 0.32 * rise})` : '';
    // From 0.36 on the ground down to 0.198 at a full rise of 1, while the shadow shrinks to 0.68.
    shadow.style.opacity = `${0.36 * (1 - 0.45 * rise)}`;
  }
}

/** The people in the village and their places; moves them without drawing anything anew. */
export function useVillage({
  members,
  meId,
  roomKey,
  rooms,
}: Pick<VillageStageProps, 'members' | 'meId' | 'roomKey' | 'rooms'>) {
  const [walkers] = useState<Walkers>(() => new Map());
  const [, redraw] = useReducer((times: number) => times + 1, 0);
  const elements = useRef(new Map<string, [id: number, part: Part, element: HTMLElement]>()).current;
  const walking = useWalking();

  // Whoever has left is no longer in `members` and keeps the last `who` while walking out. A
  // newcomer gets theirs in the render after `follow`.
  for (const who of members) {
    const walker = walkers.get(who.id);
    if (walker) walker.who = who;
  }

  const ids = members.map(({ id }) => id);
  // As a string, so that a new array with the same ids in the same order does not seat everybody
  // again.
  const company = JSON.stringify(ids);
  useLayoutEffect(() => {
    const memory = rooms.roomMemory(roomKey);
    const wishes = { prefer: memory.home, avoid: memory.avoid };
    memory.placement = seat(memory.placement, JSON.parse(company), meId, wishes);
    for (const { userId, spot } of memory.placement.onStage) {
      // Deleted first, so that setting it puts the entry last in the map's order.
      memory.home.delete(userId);
      memory.home.set(userId, spot);
    }
    follow(walkers, memory.placement, memory, meId);
    rooms.saveRoom(roomKey);
    redraw();
  }, [walkers, rooms, roomKey, meId, company]);

  const someWalk = [...walkers.values()].some(walks);
  // Before anything is painted: where nobody walks, nobody may be seen at the entrance.
  useLayoutEffect(() => {
    if (!someWalk) return;
    const move = (seconds: number) => {
      const there = walkOn(walkers, seconds, rooms.roomMemory(roomKey));
      // A pet that has gone needs a redraw but no save; one that has arrived needs both.
      if (there.some(({ leaving }) => !leaving)) rooms.saveRoom(roomKey);
      if (there.length > 0) redraw();
    };
    if (!walking) {
      // An infinite step puts those who arrive on their spots and removes those who leave.
      move(Number.POSITIVE_INFINITY);
      return;
    }
    let before: number | undefined;
    let frame = requestAnimationFrame(function step(now) {
      // Asked for before the move, so that the cleanup always cancels the newest frame.
      frame = requestAnimationFrame(step);
      // The first frame has no predecessor and counts as 0 s; a gap of 2 s counts as 0.05 s.
      move(Math.min(LONGEST_STEP, (now - (before ?? now)) / 1000));
      before = now;
      for (const [id, part, element] of elements.values()) {
        const walker = walkers.get(id);
        if (walker && walks(walker)) pose(walker, part, element);
      }
    });
    return () => cancelAnimationFrame(frame);
  }, [someWalk, walking, walkers, rooms, roomKey, elements]);

  // Without dependencies on purpose: a pet that has just arrived is no longer posed by the loop,
  // and a new element has no pose yet.
  useLayoutEffect(() => {
    for (const [id, part, element] of elements.values()) {
      const walker = walkers.get(id);
      if (walker) pose(walker, part, element);
    }
  });

  return {
    walkers: [...walkers.values()].sort((a, b) => a.spot.index - b.spot.index),
    overflow: rooms.roomMemory(roomKey).placement.overflow,
    // Pet and tag of one member are separate entries, so either can go without the other.
    place: (id: number, part: Part) => (element: HTMLElement | null) => {
      if (element) elements.set(`${part}${id}`, [id, part, element]);
      return () => void elements.delete(`${part}${id}`);
    },
  };
}
