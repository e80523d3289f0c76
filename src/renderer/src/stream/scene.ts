import type { OverlayScene } from '../../../shared/stream';
import { endAll, quietly } from '../store/connect/source';
import { type Tovrin, useTovrin } from '../store/index';
import type { Crowd } from './crowd';
import { lookOnStream } from './look';

const roomOf = ({ groupRoom, roomPresence }: Tovrin): OverlayScene['room'] =>
  groupRoom && { name: groupRoom.groupName, count: Math.max(1, roomPresence.length) };

/**
 * Tells the core what only a page knows of the picture on a stream: the pet's look and the user's room, at every change. The
 * people in it are read only while the picture is on.
 */
export function tellScene(): () => void {
  const { streamOverlay } = window.api;
  const { getState, subscribe } = useTovrin;
  /** Whether the picture is on; undefined until the core has said so. */
  let enabled: boolean | undefined;
  let crowd: Crowd | undefined;
  /** By the members' ids: a member who comes back has the same one. */
  const keys = new Map<number, number>();
  let endCrowd = () => {};
  let told = '';
  let isDue = false;

  function tell(): void {
    isDue = false;
    const state = getState();
    const people = enabled && state.groupRoom ? crowd?.() : null;
    // The last window's picture stays on the stream until there is something better.
    if (enabled === undefined || people === undefined) return;
    const scene = { look: lookOnStream(state), room: roomOf(state), ...people };
    const text = JSON.stringify(scene);
    if (text === told) return;
    told = text;
    streamOverlay.scene(scene);
  }
  /** The core holds the saved view of the room for the user's choice: that has to be there first. */
  function tellSoon(): void {
    if (isDue) return;
    isDue = true;
    queueMicrotask(() => getState().afterSaves(tell));
  }

  async function turn(on: boolean): Promise<void> {
    if (on === enabled) return;
    enabled = on;
    endCrowd();
    endCrowd = () => {};
    crowd = undefined;
    tellSoon();
    if (!on) return;
    const { followCrowd } = await import('./crowd');
    if (!enabled || crowd) return;
    [crowd, endCrowd] = followCrowd(keys, tellSoon);
    tellSoon();
  }
  // Changes that come meanwhile are newer.
  const begin = async () => {
    const { enabled: isOn } = await streamOverlay.status();
    if (enabled === undefined) await turn(isOn);
  };
  quietly(begin());
  return endAll(
    streamOverlay.onEnabled((on) => quietly(turn(on))),
    subscribe(tellSoon),
    () => {
      enabled = false;
      endCrowd();
    },
  );
}
