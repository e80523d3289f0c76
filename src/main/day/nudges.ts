import type { nudges as area } from '../../bridge/nudges';
import {
  DEFAULT_NUDGES,
  type NudgeRuntime,
  type NudgeSettings,
  readNudgeSettings,
  readQuietHours,
} from '../../shared/nudges';
import { isRecord, record } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import type { OpenDocument } from '../storage/document';

const isSetting = (value: unknown): boolean => isRecord(value) && typeof value.kind === 'string';
const isNudgeSettings = (value: unknown): value is NudgeSettings =>
  isRecord(value) && Array.isArray(value.settings) && value.settings.every(isSetting) && isRecord(value.quiet);

function clean(stored: unknown): NudgeSettings {
  const { settings, quiet } = record(stored);
  return { settings: readNudgeSettings(settings), quiet: readQuietHours(quiet) };
}

/** Pages decide when a reminder is due and show it. */
export function createNudges({ openDocument }: { openDocument: OpenDocument }): HandlersOf<typeof area> {
  const file = openDocument({ file: 'tovrin-nudges.json', scoped: false, empty: () => DEFAULT_NUDGES, clean });
  let runtime: NudgeRuntime = {};
  return {
    load: file.readNow,
    save([settings]) {
      if (isNudgeSettings(settings)) file.write(settings);
    },
    getRuntime: () => runtime,
    setRuntime([next]) {
      runtime = record(next);
    },
  };
}
