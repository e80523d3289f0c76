import { expect, test } from 'vitest';
import { type Pattern, reply } from '../../../test/service/router';
import { meetPeople } from '../../../test/support/people';
import { startService } from '../../../test/support/service';

/** Ada is signed in. The service answers all that she reads, refuses each change once, and takes it then. */
async function start() {
  const service = await startService();
  const device = meetPeople(service, service.people.signIn(service.people.ada));
  for (const method of ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'] as const) {
    for (const path of ['/a', '/a/b', '/a/b/c', '/a/b/c/d']) {
      const pattern = `${method} /api${path.replace(/\w/g, ':$&')}` as Pattern;
      if (method !== 'GET') service.fail(pattern, { answer: reply(409) }, 1);
      service.fail(pattern, { answer: reply(200, { ok: true }) });
    }
  }
  return { service, ...device };
}

test.each<[write: string, args: unknown[], stale: [read: string, ...args: unknown[]][]]>([
  ['friends.add', ['ab12'], [['friends.list'], ['friends.profile', 3]]],
  ['friends.accept', [6], [['friends.list'], ['friends.profile', 3]]],
  ['friends.block', [3], [['friends.list'], ['friends.blocks'], ['friends.profile', 3]]],
  ['friends.cheerMarkSeen', [], [['friends.cheerNotifications'], ['friends.list']]],
  ['notifications.seen', [], [['notifications.list']]],
  ['coop.profilePin', [6, true], [['friends.skies', 3]]],
  ['groups.join', ['ab12'], [['groups.list'], ['groups.discover', { q: 'owls' }]]],
  ['groups.rename', [2, 'Larks'], [['groups.list'], ['groups.show', 2]]],
])('%s makes what it changes be read anew, unless it is refused', async (write, args, stale) => {
  const { service, ask } = await start();
  /** How many requests all of these reads cause. */
  const reads = async () => {
    const before = service.received().length;
    const all = [...stale, ['friends.cheerHistory', 7] as const, ['groups.charts', 2] as const];
    for (const [read, ...what] of all) await ask(read, ...what);
    return service.received().length - before;
  };
  expect(await reads()).toBe(stale.length + 2);
  await expect(ask(write, ...args)).rejects.toThrow('HTTP409');
  expect(await reads()).toBe(0);
  await ask(write, ...args);
  expect(await reads()).toBe(stale.length);
});
