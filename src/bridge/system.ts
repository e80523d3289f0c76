import { event } from './operation';

export type WakeReason = 'resume' | 'unlock' | 'show' | 'restore' | 'tray';

export const system = {
  onResume: event<() => void>('system:resume'),
  onWake: event<(reason: WakeReason) => void>('system:wake'),
};
