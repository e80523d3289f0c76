import { messageOf } from '../../lib/errors';
import type { BuildFacts, Updates } from '../../shell/contract';
import type { Logs } from '../logs';
import type { Downloader } from './controller';

interface Parts {
  /** Null where the program cannot update itself. */
  updates: Updates | null;
  build: Pick<BuildFacts, 'appStore'>;
  /** Whether the ordinary update has downloaded it already. */
  isDownloaded(): boolean;
  /** Quits and installs. */
  installUpdate(failed: (error: unknown) => void): void;
  logs: Logs;
}

/** The update that the service demands, through the same client as the ordinary ones. */
export function createDownloader({ updates, build, isDownloaded, installUpdate, logs }: Parts): Downloader {
  const log = (message: string): void => logs.to('update.log', 'info', `[forced] ${message}`);
  let done = false;
  /** The version that the ordinary update has downloaded could not be installed. */
  let useless = false;

  async function download(onProgress: (percent: number) => void): Promise<boolean> {
    log('checking the feed for the required update');
    if (!updates) {
      log('updater inactive (unpackaged build)');
      return false;
    }
    if (!(await updates.check())) {
      log('no newer version on the feed');
      return false;
    }
    await updates.download((percent) => {
      if (Number.isFinite(percent)) onProgress(percent);
    });
    log('downloaded');
    return true;
  }

  return {
    async ensure(onProgress) {
      if (build.appStore) return false;
      try {
        done ||= (!useless && isDownloaded()) || (await download(onProgress));
      } catch (error) {
        log(`download failed: ${messageOf(error)}`);
      }
      return done;
    },
    install(failed) {
      if (build.appStore || !updates) return;
      log('quit and install');
      installUpdate((error) => {
        log(`install failed: ${messageOf(error)}`);
        done = false;
        useless = true;
        failed();
      });
    },
  };
}
