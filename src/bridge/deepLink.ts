import type { DeepLink } from '../shared/links';
import { event, request } from './operation';

type Invitation = Extract<DeepLink, { kind: 'group-invite' }>;

/** Links wait in the core until a page has acted on them and clears them. */
export const deepLink = {
  /** The latest invitation to a group. */
  peek: request<() => Invitation | null>('deeplink:peek'),
  clear: request<(code: string) => true>('deeplink:clear'),
  onArrived: event<(link: Invitation) => void>('deeplink:arrived'),
  /** The latest link that no page has followed yet: one to a page of the program for ten minutes. */
  peekNav: request<() => DeepLink | null>('deeplink:peek-nav'),
  clearNav: request<(kind: DeepLink['kind']) => true>('deeplink:clear-nav'),
  onNav: event<(link: DeepLink) => void>('deeplink:nav'),
};
