import { randomUUID } from 'node:crypto';
import { join } from 'node:path';
import { record, text } from '../shared/read';
import type { BuildFacts, ShellApp } from '../shell/contract';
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

export interface OpenPing {
  path: '/api/telemetry/open';
  headers: Record<string, string>;
  body: { install_id: string; platform: 'mac' | 'win' };
}

interface Parts {
  app: Pick<ShellApp, 'dataFolder'>;
  build: Pick<BuildFacts, 'packaged' | 'platform'>;
  /** Posts to the service without authorisation and answers the status; fails when there is no answer. */
  send(request: OpenPing): Promise<number>;
}

interface InstallRecord {
  installId: string;
  /** The UTC day of the last ping that the service took. */
  lastSentDay?: string;
}

const EVERY_MS = 20 * 60_000;
const PLATFORMS = { darwin: 'mac', win32: 'win', linux: null } as const;

export function createTelemetry({ app, build, send }: Parts): Telemetry {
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
    const headers = { 'content-type': 'application/json', accept: 'application/json' };
    try {
      const body = { install_id: known.installId, platform };
      const status = await send({ path: '/api/telemetry/open', headers, body });
      if (status >= 200 && status < 300) file.write({ ...known, lastSentDay: today });
    } catch {
      // the next attempt is never far
    }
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
