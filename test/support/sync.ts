/*
 * Puts the core's day, progression and sync modules on top of a device from `startDevice`. They
 * share its storage and scope and one focus cap, so what the day's handlers write is what `sync`
 * exchanges. The scope decides whose documents are open, and `signIn` moves it along with the
 * account.
 */
import { createDay } from '../../src/main/day/day';
import { createFocusCap } from '../../src/main/progression/focusCap';
import { createProgression } from '../../src/main/progression/progression';
import { createSync } from '../../src/main/sync/sync';
import type { Sender } from '../../src/shell/contract';
import type { Person } from '../service/people';
import type { StandIn } from '../service/service';
import { startDevice } from './account';

/** A device that keeps the days of whoever signs in, and exchanges them with the account's other devices. */
export function startSyncingDevice(service: StandIn, name: string, before?: ReturnType<typeof startDevice>) {
  // With `before`, that device is restarted and `service` is not used here; the modules below are
  // made anew either way.
  const device = before?.restart() ?? startDevice(service);
  const { account, connection, storage } = device;
  const { scope, open: openDocument } = storage;
  const settings = { readTz: () => 'UTC' };
  const deviceId = () => name;
  const cap = createFocusCap(storage.app);
  const progression = createProgression({ openDocument, settings, scope, cap });
  const day = createDay({ ...storage, openDocument, settings, progression, deviceId });
  const { history, countedTime, ledger } = day;
  const skies = { list: () => [], deletedMomentIds: () => [] };
  const sync = createSync({
    ...{ ...connection, account, scope, settings, history, countedTime, ledger, skies },
    ...{ deviceId, progression, cap },
  });
  const use = (email: string | null) => {
    // The switch comes first, so that the scope marked as ready is the new one. For the guest,
    // `null`, the second argument is false.
    scope.switchScope(email, email !== null);
    scope.markScopeReady();
  };
  return {
    ...device,
    cap,
    progression,
    ...day.handlers,
    sync,
    /** Puts the documents of an account into use, or the guest's. */
    use,
    async signIn({ email, password }: Person) {
      // If signing in fails, the error leaves here and the documents in use stay as they were.
      await device.ask('signIn', email, password);
      use(email);
    },
  };
}

/** From a page. */
export const from = {} as Sender;
