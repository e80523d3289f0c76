import { expect, test } from 'vitest';
import { useTovrin } from '../../store/index';
import { findGroup, groups } from '../../store/others/groups';
import { fakeCore } from '../../testing/fakeCore';
import { deleteGroup, leaveGroup } from './leaving';

test.each([
  ['leave', leaveGroup],
  ['remove', deleteGroup],
] as const)('whoever ends their part in a group leaves its session before: %s', async (what, end) => {
  const order: string[] = [];
  const told = (name: string) => () => void order.push(name);
  fakeCore({
    groups: { leaveSession: told('session'), [what]: told(what), list: () => ({ groups: [] }) },
    social: { invalidate: () => undefined },
  });
  const groupRoom = { id: 4, groupId: 1, groupName: 'Owls', endsAt: Date.now() + 60_000, kind: 'timeless' } as const;
  useTovrin.setState({ groupRoom, timer: null });
  await end(1);
  expect(order).toEqual(['session', what]);
  expect(useTovrin.getState().groupRoom).toBeNull();
});

test('a group that the user joins stands in a list that was read before', async () => {
  let mine: object[] = [];
  fakeCore({ groups: { list: () => ({ groups: mine }) }, social: { invalidate: () => undefined } });
  await groups.read();
  mine = [{ id: 1, name: 'Owls' }];
  findGroup(1);
  await expect.poll(() => groups.use.getState().value).toMatchObject([{ id: 1 }]);
});
