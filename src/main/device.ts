import { randomUUID } from 'node:crypto';
import { cpus } from 'node:os';
import { join } from 'node:path';
import { record, text } from '../shared/read';
import type { BuildFacts, Secrets, ShellApp } from '../shell/contract';
import { attempt } from './storage/files';
import { plainFile } from './storage/plainFile';

/** Names this installation among the devices of an account; the same for every user of it. */
export type DeviceId = () => string;

interface Parts {
  app: Pick<ShellApp, 'dataFolder'>;
  build: Pick<BuildFacts, 'platform'>;
  secrets: Secrets;
}

/**
 * Beside the id lies a seal that only this computer opens. Data that was copied from another one gets an id of its own: two
 * computers of one name would count in the same slots, and not hear each other.
 */
export function createDeviceId({ app, build, secrets }: Parts): DeviceId {
  // Who moves to another Mac takes its keys along, but not the processor.
  const sealed = build.platform === 'darwin' ? `here ${cpus()[0]?.model}` : 'here';
  const file = plainFile(join(app.dataFolder, 'tovrin-device.json'), (stored) => {
    const { id, seal } = record(stored);
    return { id: text(id), seal: text(seal) };
  });

  /** Not every system refuses an empty seal, or that of another key: some make other words of it. */
  function opens(seal: string): boolean {
    try {
      return secrets.decrypt(Buffer.from(seal, 'base64')) === sealed;
    } catch {
      return false;
    }
  }

  /** Empty while the system's key is not to be had. */
  function newSeal(): string {
    let seal = '';
    attempt(() => {
      if (secrets.available()) seal = Buffer.from(secrets.encrypt(sealed)).toString('base64');
    });
    return opens(seal) ? seal : '';
  }

  let id = '';
  return () => {
    if (id) return id;
    const stored = file.read();
    const seal = opens(stored.seal) ? stored.seal : newSeal();
    const isCopied = stored.seal !== '' && seal !== '' && seal !== stored.seal;
    id = (!isCopied && stored.id) || randomUUID();
    if (id !== stored.id || (seal && seal !== stored.seal)) file.write({ id, seal });
    return id;
  };
}
