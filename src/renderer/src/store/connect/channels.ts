import { isNumber, type Json, list, number, own, record, text } from '../../../../shared/read';
import { createLiveChannels } from '../../sync/realtime/channels';
import { createRealtimeClient } from '../../sync/realtime/client';
import { pollCofocus } from '../cofocus';
import { useTovrin } from '../index';
import { SOCIAL_READS } from '../pulses';
import { openCofocus } from './cofocus';
import { followRoomPresence } from './roomPresence';
import { loadScenes } from './scenes';
import { endAll, quietly } from './source';

const { getState, setState } = useTovrin;

const INVITES_MS = 300_000;
const COFOCUS_MS = 30_000;

/** The core forgets these reads, and screens read them anew. */
const tellScreens = (reads: string[], pulse: Parameters<ReturnType<typeof getState>['bumpPulse']>[0]) =>
  window.api.social
    .invalidate(reads)
    .catch(() => undefined)
    .then(() => getState().bumpPulse(pulse));

/** Runs for news of another device of the user. */
async function ofAnother(device: unknown, then: () => void): Promise<void> {
  if (typeof device === 'string' && device !== (await window.api.focusLock.deviceId())) then();
}

/** The user is in one group less: the core forgets it, and its live news are not followed any more. */
async function loseGroup(id: number, name: unknown, why: 'removed' | 'deleted'): Promise<void> {
  getState().noteGroupGone(id, text(name), why);
  await window.api.social.invalidate(['groups', `group:${id}`]).catch(() => undefined);
  getState().followGroups();
}

const free = () => setState({ lockedByOther: false, lockedSessionId: null });

/** What the service says to all devices of the user; a feature adds its line. Others mean something to later versions. */
const USER: Readonly<Record<string, (news: Json) => unknown>> = {
  friends: () => tellScreens(SOCIAL_READS, 'socialPulse'),
  cheers: () => tellScreens(SOCIAL_READS, 'socialPulse'),
  cofocus: pollCofocus,
  coop: () => getState().bumpPulse('socialPulse'),
  skies: () => window.api.social.invalidate(['skies:']),
  'group-invites': () => getState().pollGroupInvites(),
  'group-removed': ({ id, name }) => isNumber(id) && loseGroup(id, name, 'removed'),

  customization: () => getState().applyAccountCustomization(),
  prefs: (news) => getState().hearPreferences(news),
  'focus-started': ({ device_id, session_id }) =>
    ofAnother(device_id, () =>
      setState({ lockedByOther: true, lockedSessionId: isNumber(session_id) ? session_id : null }),
    ),
  'focus-ended': ({ device_id }) => ofAnother(device_id, free),
  async 'focus-discarded'({ device_id }) {
    if (device_id !== (await window.api.focusLock.deviceId())) return free();
    getState().giveUpFocus();
    await window.api.timer.cancel().catch(() => undefined);
    setState({ cancelledElsewhere: true });
  },
  async logout({ tokenId }) {
    const { currentTokenId } = getState().activeDevice;
    if (currentTokenId === null || tokenId !== currentTokenId) return;
    const account = await window.api.account.signOut();
    setState({ signedOutReason: 'device' });
    await getState().setAccount(account);
  },
  'sync:purged': () => getState().syncNow(),
  async sync({ activeTokenId, origin_device }) {
    if (activeTokenId === null || isNumber(activeTokenId)) {
      window.api.account.setActiveTokenId(activeTokenId);
      setState(({ activeDevice }) => ({ activeDevice: { ...activeDevice, activeTokenId } }));
    }
    if (origin_device !== (await window.api.focusLock.deviceId())) await getState().syncNow();
  },
};

const GROUP: Readonly<Record<string, (id: number, news: Json) => unknown>> = {
  room: (id) => tellScreens([`group:${id}`, `room-detail:${id}:`, `charts:${id}`, `achievements:${id}`], 'roomsPulse'),
  detail: (id) => tellScreens([`group:${id}`, `charts:${id}`, `achievements:${id}`], 'roomsPulse'),
  'group-deleted': (id, { name }) => loseGroup(id, name, 'deleted'),
  'room-deleted'(_id, { room, group }) {
    const { groupRoom, sessionRejoin, handleSessionGone } = getState();
    if (!isNumber(room) || (groupRoom?.id !== room && sessionRejoin?.roomId !== room)) return;
    // The group itself is still there.
    handleSessionGone(text(group), 'gone');
  },
};

/** Opens the channels of who is signed in; answers the function that closes them. */
export function openChannels(): () => void {
  const { api } = window;
  const client = createRealtimeClient(api.realtime);
  const wake = () => getState().requestWake();
  const channels = createLiveChannels({
    client,
    onUserSignal: (kind, news) => quietly(Promise.resolve(own(USER, kind)?.(news))),
    // However lately the service was asked: another device may have sent something since.
    onOpen() {
      void getState().syncNow();
      void pollCofocus();
    },
    onGroupSignal: (id, kind, news) => quietly(Promise.resolve(own(GROUP, kind)?.(id, news))),
    onMusic: (trackId) => void getState().musicCatalogChanged(trackId),
    onBackgrounds: loadScenes,
    groups: async () => list(record(await api.groups.list()).groups, (group) => number(record(group).id)),
    onRecovered: wake,
  });
  quietly(getState().checkLock());
  quietly(channels.setupRealtime());
  // What the service would say is asked for now and then while it cannot.
  const whileSilent = (ms: number, ask: () => Promise<unknown>) => {
    const timer = setInterval(() => client.isRealtimeConnected() || quietly(ask()), ms);
    return () => clearInterval(timer);
  };
  return endAll(
    openCofocus(),
    whileSilent(COFOCUS_MS, pollCofocus),
    whileSilent(INVITES_MS, getState().pollGroupInvites),
    useTovrin.subscribe(
      ({ memberOf }, before) => memberOf !== before.memberOf && quietly(channels.syncGroupSubscriptions(memberOf.ids)),
    ),
    api.system.onWake(() => quietly(channels.retryRealtime())),
    client.onRealtimeReconnect(wake),
    followRoomPresence(client),
    channels.teardownRealtime,
  );
}
