import { othersPetLook } from '../../../shared/pet/look';
import type { OverlayRoomScene } from '../../../shared/stream';
import { endAll } from '../store/connect/source';
import { type Tovrin, useTovrin } from '../store/index';
import { coop } from '../store/others/coop';
import { type CoopState, groupSkyView } from '../store/others/coopState';
import { detailOf, type GroupDetail } from '../store/others/groupDetail';
import { POLL_MS, type RoomMember, roomMembers, roomPeople, whoIsIn } from '../store/others/roomMembers';
import { lookOnStream } from './look';

/** The people in the user's room; undefined until they are known. */
export type Crowd = () => OverlayRoomScene | null | undefined;

const MOST = 30;
const EXTRAS_MS = 60_000;
/** A screen that shows the room asks at once, and has its answer by then. */
const SCREENS_ASK_MS = 500;

function dailyGoal(detail: GroupDetail | undefined): OverlayRoomScene['goal'] {
  const { goalMinutes = 0, currentMinutes = 0 } = detail?.goals.daily ?? {};
  return goalMinutes > 0 ? { current: Math.round(currentMinutes), goal: Math.round(goalMinutes) } : null;
}

function runningSky(state: CoopState | undefined, groupId: number | string): OverlayRoomScene['sky'] {
  const view = groupSkyView(state?.challenges, groupId, state?.watching);
  const stars =
    view.kind === 'watching' ? view.sky.dotCount : view.kind !== 'none' ? view.challenge.dotCount : undefined;
  return stars === undefined ? null : { stars: Math.round(stars) };
}

interface Told {
  everyone: readonly RoomMember[];
  selfId: number | null;
  /** A small number for each, which tells viewers nothing. */
  keyOf(id: number): number;
  detail: GroupDetail | undefined;
  skies: CoopState | undefined;
}

/** Null for an empty room. Of names, viewers see only those that somebody wants to have on streams; the user's own never. */
function roomScene(state: Tovrin, { everyone, selfId, keyOf, detail, skies }: Told): OverlayRoomScene | null {
  const { groupRoom, groupStage } = state;
  if (!groupRoom || everyone.length === 0) return null;
  const isMe = ({ id }: RoomMember) => id === selfId;
  const shown = [...everyone.filter(isMe), ...everyone.filter((member) => !isMe(member))].slice(0, MOST);
  return {
    members: shown.map((member) => ({
      k: keyOf(member.id),
      look: isMe(member) ? lookOnStream(state) : othersPetLook(member.pet),
      name: (!isMe(member) && member.streamName?.trim()) || null,
    })),
    more: everyone.length - shown.length,
    count: everyone.length,
    goal: dailyGoal(detail),
    sky: runningSky(skies, groupRoom.groupId),
    stage: groupStage ? 'room' : 'list',
  };
}

/**
 * Reads who sits with the user, the group's goal and its sky. Also where nobody sees the window: streamers hide it, and
 * viewers watch the room.
 */
export function followCrowd(keys: Map<number, number>, onChange: () => void): [crowd: Crowd, end: () => void] {
  const { getState, subscribe } = useTovrin;
  let changedAt = 0;
  let soon: ReturnType<typeof setTimeout> | undefined;

  /** Asks only what no screen has asked meanwhile. */
  function refresh(): void {
    const { groupRoom } = getState();
    if (!groupRoom) return;
    const isOld = (readAt: number, after: number) => Date.now() - readAt >= after - 1000;
    const { value, readAt } = roomPeople.use.getState();
    const isKnown = roomMembers(getState(), value).isKnown && readAt >= changedAt;
    if (!isKnown || isOld(readAt, POLL_MS)) void roomPeople.refresh();
    for (const reading of [detailOf(groupRoom.groupId), coop]) {
      if (isOld(reading.use.getState().readAt, EXTRAS_MS)) void reading.refresh();
    }
  }
  refresh();
  const timer = setInterval(refresh, POLL_MS);
  const group = () => getState().groupRoom?.groupId ?? '';
  const followGroup = () => detailOf(group()).use.subscribe(onChange);
  let endGroup = followGroup();

  const crowd: Crowd = () => {
    const state = getState();
    const { everyone, selfId, isKnown } = roomMembers(state, roomPeople.use.getState().value);
    if (!isKnown) return undefined;
    return roomScene(state, {
      ...{ everyone, selfId },
      keyOf(id) {
        const key = keys.get(id) ?? keys.size + 1;
        keys.set(id, key);
        return key;
      },
      detail: detailOf(group()).use.getState().value,
      skies: coop.use.getState().value,
    });
  };
  const end = endAll(
    () => clearInterval(timer),
    () => clearTimeout(soon),
    () => endGroup(),
    roomPeople.use.subscribe(onChange),
    coop.use.subscribe(onChange),
    subscribe((state, before) => {
      if (state.groupRoom?.groupId !== before.groupRoom?.groupId) {
        endGroup();
        endGroup = followGroup();
      }
      if (whoIsIn(state) === whoIsIn(before)) return;
      changedAt = Date.now();
      clearTimeout(soon);
      soon = setTimeout(refresh, SCREENS_ASK_MS);
    }),
  );
  return [crowd, end];
}
