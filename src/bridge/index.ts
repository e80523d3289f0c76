import { account } from './account';
import { ai, fun } from './ai';
import { alarms, scheduledNotifier } from './alarms';
import { app, crashReporter, dataScope, pageStart } from './app';
import { backgrounds } from './backgrounds';
import { bugReports } from './bugReports';
import { celebrations } from './celebrations';
import { clientCompat } from './clientCompat';
import { constellation, constellationMeta } from './constellation';
import { coop } from './coop';
import { history, syncPending, tasks } from './day';
import { deepLink } from './deepLink';
import { focusLock } from './focusLock';
import { friends } from './friends';
import { groups } from './groups';
import { moments } from './moments';
import { music } from './music';
import { nav } from './nav';
import { net } from './net';
import { mail, notifications } from './notifications';
import { nudges } from './nudges';
import type { PageSide } from './operation';
import { petIcon } from './petIcon';
import { plan } from './plan';
import { progression } from './progression';
import { realtime } from './realtime';
import { config, kept, prefs, startup } from './settings';
import { social } from './social';
import { storiesKept } from './stories';
import { stranger } from './stranger';
import { streamChat, streamOverlay, twitch } from './stream';
import { sync } from './sync';
import { system } from './system';
import { projects, tags } from './tags';
import { templates } from './templates';
import { timeOff } from './timeOff';
import { timer } from './timer';
import { tray } from './tray';
import { updater } from './updater';
import { village } from './village';
import { handshake, window } from './window';

export { crashReporter, handshake, pageStart };

/** The areas of the page's `api` object. */
export const areas = {
  tasks,
  history,
  tags,
  projects,
  templates,
  plan,
  nudges,
  scheduledNotifier,
  alarms,
  moments,
  constellation,
  constellationMeta,
  celebrations,
  sync,
  syncPending,
  timer,
  focusLock,
  progression,
  timeOff,
  tray,
  deepLink,
  petIcon,
  updater,
  system,
  window,
  config,
  prefs,
  kept,
  startup,
  village,
  nav,
  app,
  bugReports,
  dataScope,
  account,
  net,
  friends,
  groups,
  notifications,
  mail,
  stranger,
  coop,
  realtime,
  social,
  clientCompat,
  ai,
  fun,
  music,
  backgrounds,
  storiesKept,
  streamOverlay,
  streamChat,
  twitch,
};

/** Everything that the core must serve: `api` and the four small areas that pages reach otherwise. */
export const served = { ...areas, pageStart, crashReporter, handshake };

type Areas = typeof areas;

/** Facts about the program that a page knows from its first line on. */
export interface PageFacts {
  platform: string;
  macAppStore: boolean;
  /** Started safely: no backdrop, no music, no story. */
  safe: boolean;
  /** A test profile is in use: pages may expose their test hooks. */
  qa: boolean;
  /** The theme that the user had chosen when the window opened; null while there was none. */
  theme: string | null;
  /** The language in force then. */
  lang: string;
  /** When pages had last changed what they keep for each other. */
  keptAt: number;
  /** The program's data cannot be opened with this computer's key: it comes from another one, or the key is new. */
  isForeign?: boolean;
}

export type Api = { readonly [A in Exclude<keyof Areas, 'window'>]: PageSide<Areas[A]> } & {
  readonly window: PageSide<Areas['window']> & {
    readonly platform: string;
    readonly macAppStore: boolean;
    /** Called before the window is retired; save at once what is still pending. Returns the function that ends it. */
    onFlushSaves(save: () => void): () => void;
  };
};

/** The globals that the bridge puts into every page before the page's own scripts run. */
export interface PageGlobals {
  api: Api;
  __tovrinQa: boolean;
  startup: Readonly<Pick<PageFacts, 'safe' | 'theme' | 'lang' | 'keptAt' | 'isForeign'>> & PageSide<typeof pageStart>;
  crashReporter: PageSide<typeof crashReporter>;
}
