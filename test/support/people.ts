/*
 * Builds the social part of the core around one connection to the service and lets a test call its
 * operations by name. The stranger, the three seats and the composed areas share that connection
 * and its storage, so what one of them saves lies in the same data folder as the rest. Totals that
 * would go to the hall are collected in `counted` instead.
 */
import { composePeople } from '../../src/main/compose/people';
import type { Settings } from '../../src/main/settings';
import { createSeat, type Seat } from '../../src/main/social/seat';
import { createStranger } from '../../src/main/social/stranger';
import type { Sender } from '../../src/shell/contract';
import type { Session } from '../service/people';
import { connect } from './service';

/** The operations on other people, on a device where this person is signed in, or nobody. */
export function meetPeople(
  service: { address: string },
  session: Session | null = null,
  {
    deviceId = () => 'desk',
    hasSettings = () => true,
    ...documents
  }: { ownsDocuments?: () => boolean; hasSettings?: () => boolean; deviceId?: () => string } = {},
) {
  // `documents` holds `ownsDocuments` only if the caller gave it; otherwise `connect` decides by
  // whether a token is held at that moment.
  const connection = connect(service, { session, ...documents });
  const counted: [what: string, count: unknown][] = [];
  const stranger = createStranger({ ...connection, openDocument: connection.storage.open, deviceId });
  const [roomSeat, friendSeat, busySeat] = [0, 1, 2].map(() => createSeat(connection)) as [Seat, Seat, Seat];
  const areas = composePeople({
    ...connection,
    scope: connection.storage.scope,
    settings: { isFound: hasSettings } as Settings,
    service: connection,
    stranger,
    roomSeat,
    friendSeat,
    busySeat,
    deviceId,
    hall: {
      // Each report becomes a pair in order of arrival, so a test can check both what was counted
      // and how often.
      adoptCheersSent: (total) => void counted.push(['cheers', total]),
      recordGroupRoomFocus: (seconds) => void counted.push(['room', seconds]),
      recordSharedSkies: (skies) => void counted.push(['skies', skies]),
    },
  });
  type Ask = (args: readonly unknown[], from: Sender) => Promise<unknown>;
  return {
    connection,
    stranger,
    roomSeat,
    friendSeat,
    counted,
    /** Asks as a page does: `friends.accept`. */
    async ask(operation: string, ...args: unknown[]): Promise<unknown> {
      // `friends.accept` gives the area `friends` and the handler `accept`. A name without a dot
      // leaves the second part empty.
      const [area = '', name = ''] = operation.split('.');
      const handler = (areas as unknown as Record<string, Record<string, Ask>>)[area]?.[name];
      if (!handler) throw new Error(`Nothing serves ${operation}`);
      // Handlers take their arguments as one list, and the sender is an empty object, so an
      // operation that reads its sender finds nothing there.
      return handler(args, {} as Sender);
    },
  };
}
