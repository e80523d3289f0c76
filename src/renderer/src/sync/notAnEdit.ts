let depth = 0;

/**
 * Runs a change of the store that the user has not made: news of the core or the service, and the emptying at a change
 * of user. Every other change of the documents that an account's devices share is an edit, and is sent to them. For one
 * turn only: changes that `write` leaves for later count again.
 */
export function notAnEdit<T>(write: () => T): T {
  depth += 1;
  try {
    return write();
  } finally {
    depth -= 1;
  }
}

export const isEdit = (): boolean => depth === 0;
