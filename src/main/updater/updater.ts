import { updater as area, type UpdateMode, type UpdateStatus } from '../../bridge/updater';
import { messageOf } from '../../lib/errors';
import type { BuildFacts, Updates } from '../../shell/contract';
import type { HandlersOf } from '../bridge/serve';
import type { Ending } from '../ending';
import type { Logs } from '../logs';
import type { Settings } from '../settings';
import type { Windows } from '../windows/register';

/**
 * Keeps the program up to date:
 *
 *     idle ──▶ checking ──▶ none, error
 *                 └──▶ downloading ──▶ downloaded ──▶ installed by the user, or at the next quit
 *
 * A downloaded version stays so, whatever later checks say, until a newer version takes its place or it cannot be
 * installed.
 */
export interface Updater {
  isDownloaded(): boolean;
  /** Checks soon and then every few hours. */
  start(): void;
  handlers: HandlersOf<typeof area>;
}

interface Parts {
  /** Null where the program cannot update itself. */
  updates: Updates | null;
  build: Pick<BuildFacts, 'appStore'>;
  settings: Pick<Settings, 'getSettings' | 'saveSettings'>;
  windows: Pick<Windows, 'tellAll'>;
  ending: Pick<Ending, 'installUpdate'>;
  logs: Logs;
}

const CHECK_INTERVAL_MS = 6 * 60 * 60_000;
const FIRST_CHECK_MS = 8_000;

const isMode = (value: unknown): value is UpdateMode => value === 'auto' || value === 'notify' || value === 'off';
const isNewer = (version: string, than = ''): boolean => version.localeCompare(than, 'en', { numeric: true }) > 0;

export function createUpdater({ updates, build, settings, windows, ending, logs }: Parts): Updater {
  let status: UpdateStatus = { state: 'idle', supported: updates !== null };
  let checking: Promise<void> | undefined;
  let downloading = false;
  /** The user wants it installed at the next quit, whatever the mode. */
  let installLater = false;
  let timer: ReturnType<typeof setInterval> | undefined;

  const mode = (): UpdateMode => {
    const { autoUpdate } = settings.getSettings().prefs;
    return isMode(autoUpdate) ? autoUpdate : 'auto';
  };
  const isDownloaded = () => status.state === 'downloaded';

  function change(changes: Partial<UpdateStatus>) {
    status = { ...status, ...changes };
    windows.tellAll(area.onStatus, status);
  }
  /** As `change`, but what is downloaded stays downloaded. */
  function changeState(changes: Partial<UpdateStatus> & Pick<UpdateStatus, 'state'>) {
    const { state, error, ...rest } = changes;
    change(isDownloaded() ? rest : { state, error, ...rest });
  }

  async function check(): Promise<void> {
    if (build.appStore) return;
    if (mode() === 'off') return changeState({ state: 'idle' });
    if (!updates) return changeState({ state: 'none' });
    if (downloading) return change({ state: 'downloading' });
    checking ??= ask(updates).finally(() => {
      checking = undefined;
    });
    await checking;
  }

  async function ask(client: Updates) {
    changeState({ state: 'checking' });
    try {
      const found = await client.check();
      const lastCheckedAt = Date.now();
      if (!found) return changeState({ state: 'none', lastCheckedAt, lastResult: 'none' });
      const { version } = found;
      const news = { lastCheckedAt, lastResult: 'available' } as const;
      if (isDownloaded() && !isNewer(version, status.version)) return change(news);
      const wanted = mode() !== 'off';
      change({ ...news, state: wanted ? 'downloading' : 'available', version, percent: 0 });
      if (wanted) void download(client, version);
    } catch (error) {
      fail(error, 'Update check failed.');
    }
  }

  async function download(client: Updates, version: string) {
    downloading = true;
    try {
      await client.download((progress) => {
        const percent = Math.round(progress);
        // A user who has switched updates off meanwhile sees no progress.
        if (status.state === 'downloading' && percent !== status.percent) change({ percent });
      });
      change({ state: 'downloaded', version, percent: 100 });
    } catch (error) {
      fail(error);
    } finally {
      downloading = false;
    }
  }

  function fail(error: unknown, otherwise = String(error)) {
    const message = messageOf(error) || otherwise;
    changeState({ state: 'error', error: message, lastCheckedAt: Date.now(), lastResult: 'error' });
  }

  function follow() {
    updates?.setInstallOnQuit(mode() === 'auto' || installLater);
    clearInterval(timer);
    if (mode() !== 'off') timer = setInterval(check, CHECK_INTERVAL_MS);
  }

  return {
    isDownloaded,
    start() {
      if (!updates) return;
      updates.onLog((level, message) => logs.to('update.log', level, message));
      follow();
      if (mode() !== 'off') setTimeout(check, FIRST_CHECK_MS);
    },
    handlers: {
      getMode: mode,
      setMode([wanted]) {
        if (!isMode(wanted)) return;
        settings.saveSettings({ prefs: { ...settings.getSettings().prefs, autoUpdate: wanted } });
        if (!updates) return;
        follow();
        void check();
      },
      getStatus: () => status,
      check,
      install() {
        if (!isDownloaded()) return;
        // The next check downloads it again: the downloaded file cannot be used.
        ending.installUpdate((error) =>
          change({ state: 'error', error: messageOf(error), lastResult: 'not-installed' }),
        );
      },
      installOnQuit() {
        installLater = true;
        updates?.setInstallOnQuit(true);
      },
    },
  };
}
