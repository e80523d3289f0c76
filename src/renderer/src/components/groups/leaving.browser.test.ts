import { expect, test } from 'vitest';
import { useTovrin } from '../../store/index';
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
