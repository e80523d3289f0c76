import { createMoments } from '../../src/main/moments/log';
import { createHall } from '../../src/main/progression/achievements/hall';
import { progressionHandlers } from '../../src/main/progression/handlers';
import { createProgression } from '../../src/main/progression/progression';
import { timeOffHandlers } from '../../src/main/progression/timeOff/handlers';
import { openInMemory as openDocument } from './memory';

/** Progression on one device of a user who lives in UTC, with all that pages and the core can do to it. */
export function startDevice(name = 'device') {
  const scope = { currentScope: () => 'guest', onScopeChange: () => () => {} };
  const cap = {
    maxBlockMinutes: () => 180,
    maxBlockKnown: () => true,
    clampFocusBlock: (seconds: number) => seconds,
    noteServerFocusCap() {},
  };
  const progression = createProgression({ openDocument, settings: { readTz: () => 'UTC' }, scope, cap });
  const moments = createMoments({ openDocument });

  /** Two templates that a leave pauses, as long as one does. */
  const templates = { paused: false };
  const pause = (paused: boolean) => () => {
    const changes = templates.paused !== paused;
    templates.paused = paused;
    return changes || paused ? ['run', 'read'] : [];
  };
  return {
    progression,
    pages: progressionHandlers({ progression, moments, deviceId: () => name }),
    timeOff: timeOffHandlers({
      progression,
      scope,
      templates: { pauseForLeave: pause(true), restoreFromLeave: pause(false) },
    }),
    templates,
    hall: createHall(progression),
    /** The document that the others get of it: the service answers an empty map as a list. */
    sent: (): unknown =>
      JSON.parse(JSON.stringify(progression.getRaw()), (_, value) => (JSON.stringify(value) === '{}' ? [] : value)),
  };
}

export type Device = ReturnType<typeof startDevice>;
