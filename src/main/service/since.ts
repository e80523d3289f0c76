import type { DataScope } from '../storage/scope';
import type { Session } from './contract';

/**
 * Tells whether token, user and documents are still those of when the mark was made. Asked after every wait and before
 * anything is written.
 */
export interface Since {
  /** Of the account that was signed in then, for what must still be ended in its name. */
  token: string | null;
  /** Nobody has signed in or out. */
  sameToken(): boolean;
  /** The documents in use are still those of the same stay of the same user. */
  sameUser(): boolean;
  /** The documents in use were those of the account that was signed in, and still are: its own news may go there. */
  ownDocuments(): boolean;
}

/** Call before a wait; a late answer must not reach the next user. */
export type MarkSession = () => Since;

interface Parts {
  session: Session;
  scope: Pick<DataScope, 'onScopeChange'>;
  /** Whether the documents in use are those of the account that is signed in. After a sign-in they follow later. */
  ownsDocuments(): boolean;
}

export function createMarks({ session, scope, ownsDocuments }: Parts): MarkSession {
  let changes = 0;
  scope.onScopeChange(() => {
    changes += 1;
  });
  return () => {
    const token = session.authToken();
    const user = changes;
    const owned = ownsDocuments();
    const sameUser = () => changes === user;
    return {
      token,
      sameToken: () => session.authToken() === token,
      sameUser,
      ownDocuments: () => owned && sameUser(),
    };
  };
}
