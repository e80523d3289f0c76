/** Name of the folder of one user below `profiles`: "guest", or "u_" and a hash of the account's identity. */
export type ScopeKey = string;

/** Whose documents are in use. */
export interface DataScope {
  bootScope(): void;
  currentScope(): ScopeKey;
  /** Full path of a file or folder in the current user's folder, which then exists. */
  resolve(name: string): string;
  scopeMatches(identity: string | null, signedIn: boolean): boolean;
  scopeHasData(identity: string): boolean;
  /** True when the scope changed; pages must then read everything anew and call `markScopeReady`. */
  switchScope(identity: string | null, signedIn: boolean): boolean;
  markScopeReady(): void;
  /** True between a switch and `markScopeReady`, 15 s at most. */
  writesSuspended(): boolean;
  isScopedPath(path: string): boolean;
  writeRefused(path: string): boolean;
  /** Runs the core's own change of the current scope's documents, which passes while writes are suspended. */
  asScopeOwner<T>(run: () => T): T;
  /** Just before the key changes: the last chance to write into the old folder. */
  beforeScopeChange(listener: () => void): () => void;
  onScopeChange(listener: () => void): () => void;
  onGuestAdopted(listener: (key: ScopeKey) => void): () => void;
}
