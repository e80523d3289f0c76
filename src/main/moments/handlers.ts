import type { moments as area } from '../../bridge/moments';
import type { MomentInput } from '../../shared/moments';
import { isNumber, isRecord, string, text } from '../../shared/read';
import type { HandlersOf } from '../bridge/serve';
import type { Settings } from '../settings';
import { isInstant, type Moments } from './log';

interface Parts {
  moments: Moments;
  settings: Pick<Settings, 'readTz'>;
  /** Takes a moment out of the log and out of what was made from it. */
  takeBack(id: string, zone: string | undefined): void;
}

export const momentHandlers = ({ moments, settings, takeBack }: Parts): HandlersOf<typeof area> => ({
  append([told]) {
    const input = read(told);
    if (input) moments.append(input);
  },
  remove([id, zone]) {
    if (typeof id === 'string') takeBack(id, string(zone));
  },
  list: ([since]) => moments.list(isNumber(since) ? since : undefined),
  today: ([zone]) => moments.today(text(zone, settings.readTz())),
});

function read(told: unknown): MomentInput | undefined {
  if (!isRecord(told) || !text(told.type)) return undefined;
  const { type, id, ts, meta } = told;
  return {
    // Pages of another version may know other types.
    type: type as MomentInput['type'],
    id: text(id) || undefined,
    ts: isInstant(ts) ? ts : undefined,
    meta: isRecord(meta) ? meta : undefined,
  };
}
