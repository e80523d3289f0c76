/** As much of a store as the start of a page needs. */
export interface Watched<State> {
  getState(): State;
  subscribe(listener: (next: State, previous: State) => void): () => void;
}
