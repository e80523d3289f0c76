import { event, notice, request } from './operation';

export const app = {
  openExternal: notice<(address: string) => void>('app:open-external'),
  setLang: notice<(lang: string) => void>('app:set-lang'),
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
