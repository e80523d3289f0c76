import type { Tovrin } from '../../store/index';

/** Names the signed-in user, null for a guest. As a key it keeps what is known of one user from the next. */
export const whoIsHere = ({ account }: Pick<Tovrin, 'account'>): number | string | null =>
  account?.signedIn ? (account.id ?? account.email) : null;
