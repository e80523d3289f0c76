import { randomUUID } from 'node:crypto';
import { join } from 'node:path';
import { record, text } from '../shared/read';
import type { BuildFacts, ShellApp } from '../shell/contract';
import type { CallService } from './service/contract';
import { plainFile } from './storage/plainFile';

/** Tells the service once a day that the program was opened here: a count of installations, never of persons. */
export interface Telemetry {
  /** A random name of this installation, the same for every user. */
  installId(): string;
  /** Sends the open ping now and tries every 20 minutes from then on. */
  startTelemetry(): void;
  /** One attempt, which never fails its caller. */
  ping(): Promise<void>;
}

interface Parts {
  app: Pick<ShellApp, 'dataFolder'>;
  build: Pick<BuildFacts, 'packaged' | 'platform'>;
  callService: CallService;
}

interface InstallRecord {
  installId: string;
  /** The UTC day of the last ping that the service took. */
  lastSentDay?: string;
}

const EVERY_MS = 20 * 60_000;
const TIMEOUT_MS = 10_000;
const PLATFORMS = { darwin: 'mac', win32: 'win', linux: null } as const;

export function createTelemetry({ app, build, callService }: Parts): Telemetry {
  const file = plainFile(join(app.dataFolder, 'telemetry.json'), (stored): InstallRecord | null =>
    text(record(stored).installId) ? (stored as InstallRecord) : null,
  );
  let started = false;

  function install(): InstallRecord {
    const known = file.read();
    if (known) return known;
    const made = { installId: randomUUID() };
    file.write(made);
    return made;
  }

  async function ping(): Promise<void> {
    const platform = PLATFORMS[build.platform];
    if (!build.packaged || !platform) return;
    const known = install();
    const today = new Date().toISOString().slice(0, 10);
    if (known.lastSentDay === today) return;
    const outcome = await callService({
      path: '/api/telemetry/open',
      body: { install_id: known.installId, platform },
      as: 'nobody',
      timeoutMs: TIMEOUT_MS,
    });
    // Else the next attempt is never far.
    if (outcome.kind === 'answer' && outcome.ok) file.write({ ...known, lastSentDay: today });
  }

  return {
    installId: () => install().installId,
    ping,
    startTelemetry() {
      void ping();
      if (!started) setInterval(ping, EVERY_MS);
      started = true;
    },
  };
}
