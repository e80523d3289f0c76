import { expect, test, vi } from 'vitest';
import { openStore } from '../../../../test/support/store';
import { streamOverlay } from '../../../bridge/stream';
import type { OverlayScene } from '../../../shared/stream';

const person = (id: number, more: object = {}) => ({ id, name: `Friend ${id}`, pet: { color: 'mint' }, ...more });

test('the core hears of look and room at each change, and of the people in it while the picture is on', async () => {
  let people = [person(7, { streamName: ' Ada ' }), person(1, { streamName: 'Me' }), person(8, { streamName: ' ' })];
  let answers = false;
  const { setState, state, sent, tell, calls } = await openStore({
    streamOverlay: { status: () => ({ enabled: false }) as never },
    groups: {
      room: () => {
        if (!answers) throw new Error('HTTP503::');
        return { active: true, id: 5, me: 1, participants: people };
      },
      show: () => ({
        group: { id: 3, name: 'Readers' },
        goals: { daily: { goalMinutes: 90, currentMinutes: 42.6 } },
      }),
    },
    coop: { state: () => ({ challenges: [{ id: 9, category: 'group', studyGroupId: 3, dotCount: 12 }] }) },
    prefs: { set: (changed) => changed as never },
  });
  const { tellScene } = await import('./scene');
  const scenes = () => sent('streamOverlay.scene').map(([scene]) => scene as OverlayScene);
  const end = tellScene();
  await vi.waitFor(() => expect(scenes()).toMatchObject([{ look: { color: 'violet', plusHat: 'none' }, room: null }]));
  setState({ streamSessionHat: 'sprout' });
  const groupRoom = { id: 5, groupId: 3, groupName: 'Readers', kind: 'timeless', endsAt: 0 } as const;
  setState({ groupRoom });
  await vi.waitFor(() =>
    expect(scenes().slice(1)).toEqual([
      { look: expect.objectContaining({ plusHat: 'sprout' }), room: { name: 'Readers', count: 1 } },
    ]),
  );

  tell(streamOverlay.onEnabled, true);
  await vi.waitFor(() => expect(sent('groups.room')).not.toEqual([]));
  setState({ blobColor: 'rose' });
  answers = true;
  setState({
    roomPresence: [
      { id: 1, name: 'Me' },
      { id: 7, name: 'Ada Long' },
    ] as never,
  });
  await vi.waitFor(() => expect(scenes().at(-1)?.sky).toEqual({ stars: 12 }));
  // Until somebody has said who is there, what the stream shows stays.
  expect(scenes().filter(({ members }) => !members)).toHaveLength(2);
  expect(scenes().at(-1)).toMatchObject({
    members: [
      { k: 1, look: { color: 'rose', plusHat: 'sprout' }, name: null },
      { k: 2, look: { color: 'mint' }, name: 'Ada' },
      { k: 3, name: null },
    ],
    ...{ more: 0, count: 3, goal: { current: 43, goal: 90 }, stage: 'room' },
  });

  people = [...people.slice(1), ...Array.from({ length: 38 }, (_, at) => person(20 + at))];
  setState({ roomPresence: [{ id: 1, name: 'Me' }] as never });
  await vi.waitFor(() => expect(scenes().at(-1)).toMatchObject({ count: 40, more: 10 }));
  expect(
    scenes()
      .at(-1)
      ?.members?.map(({ k }) => k)
      .slice(0, 3),
  ).toEqual([1, 3, 4]);

  // The core holds the saved view for the user's choice.
  state().setPreferences({ groupStage: false });
  await vi.waitFor(() => expect(scenes().at(-1)?.stage).toBe('list'));
  const order = calls.map(([operation]) => operation);
  expect(order.lastIndexOf('prefs.set')).toBeLessThan(order.lastIndexOf('streamOverlay.scene'));
  setState({ groupRoom: null });
  await vi.waitFor(() => expect(scenes().at(-1)).toEqual({ look: expect.anything(), room: null }));
  end();
});
