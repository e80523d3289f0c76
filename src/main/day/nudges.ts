import type { nudges as area } from '../../bridge/nudges';
import { DEFAULT_NUDGES, type NudgeRuntime, type NudgeSetting, type NudgeSettings } from '../../shared/nudges';
import { isNumber, isRecord, list, record } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import type { OpenDocument } from '../storage/document';

const isSetting = (value: unknown): value is NudgeSetting => isRecord(value) && typeof value.kind === 'string';
const isNudgeSettings = (value: unknown): value is NudgeSettings =>
  isRecord(value) && Array.isArray(value.settings) && value.settings.every(isSetting) && isRecord(value.quiet);

function clean(stored: unknown): NudgeSettings {
  const { settings, quiet } = record(stored);
  const known = list(settings, (setting) => (isSetting(setting) ? setting : undefined));
  return {
    settings: DEFAULT_NUDGES.settings.map((usual) => known.find(({ kind }) => kind === usual.kind) ?? usual),
    quiet: isNumber(record(quiet).startMin) ? (quiet as NudgeSettings['quiet']) : DEFAULT_NUDGES.quiet,
  };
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
