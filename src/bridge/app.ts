import { event, notice, request } from './operation';

export const app = {
  openExternal: notice<(address: string) => void>('app:open-external'),
  setLang: notice<(lang: string) => void>('app:set-lang'),
  getVersion: request<() => string>('app:get-version'),
  notify: notice<(title: string, body: string) => void>('app:notify'),

  /** Whether the disk refuses anything of what was changed by now. It is in force, and tried again until it is saved. */
  unsaved: request<() => boolean>('app:unsaved'),
  /** Told when the disk goes on refusing, and when all is saved after that. */
  onUnsaved: event<(unsaved: boolean) => void>('app:on-unsaved'),
  /** Files that could not be read can be now. The page shows what stood in for them: it has to read everything anew. */
  onFound: event<() => void>('app:on-found'),

  /** Something would cut the running focus short: the page asks the user, and says so at once with `quitAsking`. */
  onQuitConfirm: event<() => void>('quit:confirm'),
  quitAsking: notice<() => void>('quit:asking'),
  confirmQuit: notice<() => void>('quit:confirmed'),
  cancelQuit: notice<() => void>('quit:cancelled'),
};

export const dataScope = {
  /** `identity` is the account's e-mail address, or `id:<n>` for an account without one. True when the scope changed. */
  switch: request<(identity: string | null, signedIn: boolean) => boolean>('datascope:switch'),
  /** Must follow every switch that answered true, once the page has read the new scope. */
  ready: request<() => void>('datascope:ready'),
};

/** A failure in a page, as the page describes it. */
export interface CrashReport {
  name: string;
  message: string;
  stack: string | null;
  isFatal: boolean;
  context: Record<string, unknown>;
}

/** Not part of `api`: the page's start-up signals and its crash reports have globals of their own. */
export const pageStart = {
  stage: notice<(name: 'script' | 'mounted') => void>('startup:stage'),
  ready: notice<() => void>('startup:ready'),
  onRecovered: event<() => void>('startup:recovered'),
};

export const crashReporter = {
  report: request<(report: CrashReport) => boolean>('crash:report'),
};
