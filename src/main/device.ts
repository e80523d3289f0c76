import { randomUUID } from 'node:crypto';
import { join } from 'node:path';
import { record, text } from '../shared/read';
import type { ShellApp } from '../shell/contract';
import { plainFile } from './storage/plainFile';

/** Names this installation among the devices of an account; the same for every user of it. */
export type DeviceId = () => string;

export function createDeviceId(app: Pick<ShellApp, 'dataFolder'>): DeviceId {
  const file = plainFile(join(app.dataFolder, 'tovrin-device.json'), (stored) => ({ id: text(record(stored).id) }));
  let id = '';
  return () => {
    id ||= file.read().id;
    if (!id) {
      id = randomUUID();
      file.write({ id });
    }
    return id;
  };
}
