import { afterEach, beforeEach, expect, test } from 'vitest';
import { startStorage, temporaryFolder } from '../../../test/support/storage';
import { DEFAULT_NUDGES, type NudgeSettings } from '../../shared/nudges';
import type { Sender } from '../../shell/contract';
import { createNudges } from './nudges';

const from = {} as Sender;
let folder: ReturnType<typeof temporaryFolder>;

beforeEach(() => {
  folder = temporaryFolder();
});
afterEach(() => folder.remove());

function start() {
  const storage = startStorage(folder);
  return { ...storage, nudges: createNudges({ openDocument: storage.open }) };
}

const water = { kind: 'water', enabled: true, intervalMin: 30 };
const [, ...others] = DEFAULT_NUDGES.settings;

test('the settings are those of every user here, one for each kind', async () => {
  const { nudges, scope } = start();
  expect(await nudges.load([], from)).toEqual(DEFAULT_NUDGES);
  const settings = [...others, { kind: 'stretch', enabled: true, intervalMin: 5 }, water, { ...water, enabled: false }];
  const quiet = { enabled: false, startMin: 0, endMin: 60 };
  scope.switchScope('ada@example.org', true);
  nudges.save([{ settings, quiet }], from);
  expect(await start().nudges.load([], from)).toEqual({ settings: [water, ...others], quiet });
});

test('what is no such document is not saved', async () => {
  const { nudges, store } = start();
  nudges.save([{ settings: [water], quiet: { enabled: true } }], from);
  for (const wrong of [
    null,
    [],
    {},
    { settings: [water] },
    { settings: {}, quiet: {} },
    { settings: [5], quiet: {} },
  ]) {
    nudges.save([wrong], from);
  }
  expect(store.peek(`${folder.dataFolder}/tovrin-nudges.json`)).toMatchObject({ settings: [water] });
  const sound: NudgeSettings = { settings: [water as never, ...others], quiet: DEFAULT_NUDGES.quiet };
  expect(await start().nudges.load([], from)).toEqual(sound);
});

test('what the pages keep of the time lives as long as the program', async () => {
  const { nudges } = start();
  expect(await nudges.getRuntime([], from)).toEqual({});
  nudges.setRuntime([{ water: { lastFired: 5 } }], from);
  expect(await nudges.getRuntime([], from)).toEqual({ water: { lastFired: 5 } });
  expect(await start().nudges.getRuntime([], from)).toEqual({});
  nudges.setRuntime([undefined], from);
  expect(await nudges.getRuntime([], from)).toEqual({});
});
