import type { Json } from '../shared/read';
import type {
  OverlayScene,
  OverlayStatus,
  ReactKind,
  StreamPlan,
  StreamProfile,
  TwitchRedemption,
  TwitchStatus,
  TwitchSwitch,
} from '../shared/stream';
import { event, notice, request } from './operation';

/** The picture that streaming software shows, and the plan of the stream. */
export const streamOverlay = {
  status: request<() => OverlayStatus>('stream-overlay:status'),
  setEnabled: request<(on: boolean) => OverlayStatus>('stream-overlay:set-enabled'),
  /** The old address shows nothing from then on. */
  newUrl: request<() => OverlayStatus>('stream-overlay:new-url'),
  /** One that is out of bounds changes nothing; null ends it. */
  setPlan: request<(plan: Pick<StreamPlan, 'blocks' | 'focus' | 'brk'> | null) => OverlayStatus>('stream-plan:set'),
  scene: notice<(scene: OverlayScene) => void>('stream-overlay:scene'),
  /** The picture has been turned on or off. */
  onEnabled: event<(on: boolean) => void>('stream-overlay:enabled'),
};

/** Fails as `answerOf` says. */
export const streamChat = {
  get: request<() => StreamProfile>('stream-chat:get'),
  save: request<(update: Json) => StreamProfile>('stream-chat:save'),
};

/** Never fails: the status says what is wrong. */
export const twitch = {
  status: request<(refresh?: boolean) => TwitchStatus>('twitch:status'),
  /** Answers when the user is back from the browser. */
  connect: request<() => TwitchStatus>('twitch:connect'),
  cancelConnect: notice<() => void>('twitch:cancel-connect'),
  disconnect: request<() => TwitchStatus>('twitch:disconnect'),
  setSwitch: request<(key: TwitchSwitch, on: boolean) => TwitchStatus>('twitch:set-switch'),
  /** Whether a viewer's wish came true: only then are the points spent. */
  resolveRedemption: notice<(id: string, ok: boolean) => void>('twitch:resolve'),
  onReact: event<(kind: ReactKind) => void>('twitch:react'),
  onRedeem: event<(redemption: TwitchRedemption) => void>('twitch:redeem'),
  onSessionEnd: event<() => void>('twitch:session-end'),
};
