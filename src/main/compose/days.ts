import { isClean } from '../../shared/moderation/filter';
import type { Shell } from '../../shell/contract';
import { createCelebrations } from '../celebrations/celebrations';
import { createDay } from '../day/day';
import { createMoments } from '../moments/log';
import { createHall } from '../progression/achievements/hall';
import { createFocusCap } from '../progression/focusCap';
import { progressionHandlers } from '../progression/handlers';
import { logGrowth } from '../progression/logGrowth';
import { createProgression } from '../progression/progression';
import { timeOffHandlers } from '../progression/timeOff/handlers';
import { createSky } from '../sky/sky';
import { createSync } from '../sync/sync';
import type { Ground } from './ground';
import type { Online } from './online';

/** Joins what the user's days are kept in, and what grows from them. */
export function composeDays({ app }: Shell, ground: Ground, online: Online) {
  const { store, scope, openDocument, settings, windows, main } = ground;
  const { service, account, telemetry, deviceId } = online;

  const cap = createFocusCap(app);
  const moments = createMoments({ openDocument });
  const progression = createProgression({ openDocument, settings, scope, cap });
  logGrowth(progression, moments);
  const hall = createHall(progression);
  const celebrations = createCelebrations({ openDocument, windows, main, scope });
  progression.onAchievementsUnlocked(celebrations.lane.unlocked);
  progression.onStreakExtended(celebrations.lane.streakExtended);

  const sky = createSky({
    ...service,
    openDocument,
    scope,
    settings,
    moments,
    hall,
    installId: telemetry.installId,
    isClean,
  });
  sky.onDayDiscovered(celebrations.lane.discovered);

  const noteDayRollover = () => {
    progression.noteDayRollover();
    sky.noteDayRollover();
  };
  const day = createDay({
    openDocument,
    scope,
    store,
    settings,
    progression: { ...progression, noteDayRollover },
    deviceId,
  });
  const sync = createSync({
    ...service,
    history: day.history,
    countedTime: day.countedTime,
    ledger: day.ledger,
    skies: sky,
    account,
    scope,
    settings,
    deviceId,
    progression,
    cap,
  });

  return {
    cap,
    moments,
    hall,
    celebrations,
    sky,
    day,
    sync,
    progression: { ...progression, handlers: progressionHandlers({ progression, moments, deviceId }) },
    timeOff: timeOffHandlers({ progression, templates: day.templates, scope }),
  };
}
