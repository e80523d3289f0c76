/** A set of listeners whose members fail alone. */
export interface Listeners<A extends unknown[]> {
  /** Returns the function that ends the subscription; calling it twice is harmless. */
  add(listener: (...args: A) => void): () => void;
  call(...args: A): void;
  readonly size: number;
}

export function listeners<A extends unknown[] = []>(
  onFailure: (error: unknown) => void = (error) => console.error(error),
): Listeners<A> {
  const members = new Set<(...args: A) => void>();
  return {
    add(listener) {
      members.add(listener);
      return () => {
        members.delete(listener);
      };
    },
    call(...args) {
      for (const member of [...members]) {
        try {
          member(...args);
        } catch (error) {
          onFailure(error);
        }
      }
    },
    get size() {
      return members.size;
    },
  };
}
