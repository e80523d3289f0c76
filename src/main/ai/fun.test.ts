import { existsSync, writeFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { startAi } from '../../../test/support/ai';
import type { FunReaction } from '../../shared/ai/cards';
import type { Sender } from '../../shell/contract';
import { funHandlers } from './fun';

const PAGE = {} as Sender;
const bubble = { kind: 'fun', text: 'Owls?', buttons: ['No', 'Yes'] };

async function start() {
  const ai = await startAi();
  const { storage, connection } = ai;
  const handlers = funHandlers({ ...storage, ...connection, openDocument: storage.open });
  const record = (statement: string, more: Partial<FunReaction> = {}) => {
    const reaction = { id: `${statement}-fun`, ts: 1, statement, face: 'wink', options: ['No', 'Yes'], chosen: 'Yes' };
    handlers.record([{ ...reaction, ...more }], PAGE);
  };
  const statements = async () => (await handlers.all([], PAGE)).map(({ statement }) => statement);
  return { ...ai, ...handlers, record, statements, context: () => handlers.getContext([], PAGE) };
}

test('answered cards are the account’s, and this device’s where the service does not answer', async () => {
  const { record, statements, context, service, storage } = await start();
  record('Owls?');
  record('Cats?');
  record('');
  await vi.waitFor(() => expect(service.received('POST /api/ai/fun/record')).toHaveLength(2));
  expect([await statements(), await context()]).toEqual([
    ['Cats?', 'Owls?'],
    { recent: ['Owls?', 'Cats?'], taste: 'likes owls' },
  ]);
  // Somebody else's documents are not the account's, whatever the service says.
  const { scope } = storage;
  scope.switchScope(null, false);
  expect([await statements(), await context()]).toEqual([[], { recent: [], taste: '' }]);

  scope.switchScope('ada@example.org', true);
  scope.markScopeReady();
  service.setGone(true);
  const reaction = { id: '1-fun', ts: 1, face: 'wink', options: ['No', 'Yes'], chosen: 'Yes' };
  const many = Array.from({ length: 400 }, (_, n) => ({ ...reaction, statement: `Card ${n}` }));
  writeFileSync(scope.resolve('tovrin-fun-history.json'), JSON.stringify(many));
  record('Cats?');
  const all = await statements();
  expect([all.length, all[0], all.at(-1)]).toEqual([400, 'Cats?', 'Card 1']);
  const { recent, taste } = await context();
  expect([recent.length, recent.at(-1), taste]).toEqual([30, 'Cats?', 'liked 100% of 400 winks; landed: "Cats?"']);
});

test('a card that waits for its answer comes back after a restart, and goes along with a guest who signs in', async () => {
  const { getPending, setPending, clearPending, storage } = await start();
  const { scope } = storage;
  const pending = () => getPending([], PAGE);
  scope.switchScope(null, false);
  setPending([{ bubble, shownAt: 5 }], PAGE);
  // Not before it is sure whose it is.
  expect(pending()).toBeNull();
  scope.markScopeReady();
  setPending([{ bubble, shownAt: 5 }], PAGE);
  writeFileSync(scope.resolve('tovrin-tasks.json'), '{"tasks":[]}');
  scope.switchScope('cleo@example.org', true);
  expect(pending()).toEqual({ bubble, shownAt: 5 });
  clearPending([], PAGE);
  expect(pending()).not.toBeNull();
  scope.markScopeReady();
  clearPending([], PAGE);
  expect([pending(), existsSync(scope.resolve('tovrin-fun-pending.json'))]).toEqual([null, false]);
  scope.switchScope(null, false);
  expect(pending()).toBeNull();
  writeFileSync(scope.resolve('tovrin-fun-pending.json'), '{"shownAt":5}');
  expect(pending()).toBeNull();
});

test('a card is reported with or without an account', async () => {
  const { report, ask, service } = await start();
  const sent = { statement: 'Owls?', reason: 'Not funny', locale: 'en' };
  expect(await report([sent], PAGE)).toBe(true);
  await ask('signOut');
  expect(await report([sent], PAGE)).toBe(true);
  const [mine, anonymous] = service.received('POST /api/ai/fun/report');
  expect([mine?.body, mine?.headers.has('authorization')]).toEqual([sent, true]);
  expect(anonymous?.headers.has('authorization')).toBe(false);
});
