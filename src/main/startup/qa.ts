import type { BuildFacts } from '../../shell/contract';

/** Settings that a developer or a test may give from outside; in packaged builds nothing of it counts. */
export interface QaSettings {
  /** A test profile is asked for: pages expose their test hooks. */
  on: boolean;
  /** Its name, unless it could not be a folder's. */
  profile: string | null;
  watchdogMs: number | null;
  /** The platform that pages are told. */
  platform: BuildFacts['platform'] | null;
  /** A service to use in place of the real one. */
  apiBase: string | null;
  /** The same for the providers to whom users bring a key of their own. */
  providers: string | null;
  /** Twitch's two addresses, and the socket of the Discord application. */
  twitchWs: string | null;
  twitchHelix: string | null;
  discord: string | null;
}

export function qaSettings(packaged: boolean, env: NodeJS.ProcessEnv): QaSettings {
  const read = (name: string, pattern: RegExp): string | null => {
    const value = packaged ? undefined : env[`TOVRIN_QA_${name}`];
    return value !== undefined && pattern.test(value) ? value : null;
  };
  const watchdog = read('WATCHDOG_MS', /^\d{3,6}$/);
  return {
    on: read('PROFILE', /./) !== null,
    // "." and ".." are no names of a folder of one's own.
    profile: read('PROFILE', /^(?!\.{1,2}$)[A-Za-z0-9._-]{1,64}$/),
    watchdogMs: watchdog === null ? null : Number(watchdog),
    platform: read('PLATFORM', /^(darwin|win32|linux)$/) as QaSettings['platform'],
    apiBase: read('API_BASE', /./),
    providers: read('PROVIDERS', /./),
    twitchWs: read('TWITCH_WS', /./),
    twitchHelix: read('TWITCH_HELIX', /./),
    discord: read('DISCORD', /./),
  };
}
