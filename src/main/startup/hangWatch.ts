import { rmSync } from 'node:fs';
import { Worker } from 'node:worker_threads';
import { attempt } from '../storage/files';
import type { Thresholds } from './silence';

/**
 * A second thread that notices when the core's own thread stops: it writes that into the start-up log, leaves a mark for
 * the next launch, and sends one crash report when it may.
 */
export interface HangWatch {
  /** Names the core's present step, to place a hang. */
  stage(name: string): void;
  /** True while the core is about to block for a reason that is no hang, such as a native message box. */
  hold(on: boolean): void;
  /** Until there is a report none is sent; null takes it back. */
  allowReport(report: PreparedReport | null): void;
  stop(): void;
}

/** A crash report ready to be sent; the watch adds to the context of its JSON body. */
export interface PreparedReport {
  address: string;
  headers: Record<string, string>;
  body: string;
}

/** The mark's name in the data folder. */
export const STUCK_FILE = 'main-stuck.json';
/** How long the core is silent before the mark is left. */
export const SILENCE_MS = 15_000;

export interface WatchFiles {
  logFile: string;
  stuckFile: string;
}

/** The data with which the thread is started. */
export interface WatchData extends WatchFiles, Thresholds {
  /** One number that the core raises every second. */
  heart: Int32Array;
}

/** Where the watch cannot start. */
const noHangWatch: HangWatch = { stage() {}, hold() {}, allowReport() {}, stop() {} };

/** `script` is the built thread. A mark that an earlier run left goes. */
export function startHangWatch(
  script: string,
  files: WatchFiles,
  thresholds: Thresholds = { logAfterMs: SILENCE_MS, reportAfterMs: 45_000 },
): HangWatch {
  removeMark(files.stuckFile);
  try {
    const heart = new Int32Array(new SharedArrayBuffer(4));
    const workerData: WatchData = { ...files, ...thresholds, heart };
    const thread = new Worker(script, { workerData });
    thread.on('error', () => {});
    thread.unref();
    const beating = setInterval(() => Atomics.add(heart, 0, 1), 1_000);
    beating.unref();

    const post = (message: Record<string, unknown>): void => {
      try {
        thread.postMessage(message);
      } catch {
        // the watch stays as it is
      }
    };
    return {
      stage: (stage) => post({ stage }),
      hold: (hold) => post({ hold }),
      allowReport: (report) => post({ report }),
      stop() {
        clearInterval(beating);
        thread.terminate().catch(() => {});
        removeMark(files.stuckFile);
      },
    };
  } catch {
    return noHangWatch;
  }
}

/** One that stays goes with the next launch. */
const removeMark = (stuckFile: string) => attempt(() => rmSync(stuckFile, { force: true }));
