import type { NudgeRuntime, NudgeSettings } from '../shared/nudges';
import { notice, request } from './operation';

/** The reminders of this installation, the same for every user of it. */
export const nudges = {
  /** Fails while the file cannot be read: settings that a page would save then must not replace it. */
  load: request<() => NudgeSettings>('nudges:load'),
  save: notice<(settings: NudgeSettings) => void>('nudges:save'),
  /** Outlives the page, not the program. */
  getRuntime: request<() => NudgeRuntime>('nudges:get-runtime'),
  setRuntime: notice<(runtime: NudgeRuntime) => void>('nudges:set-runtime'),
};
