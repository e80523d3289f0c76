import { mkdirSync, readFileSync, rmdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { newFolder } from '../../test/support/storage';
import type { StoryDoc } from '../shared/stories/document';
import type { Sender } from '../shell/contract';
import { createKeptStories } from './stories';

const from = {} as Sender;
const picture = (length: number) => 'data:image/png;base64,'.padEnd(length, 'A');
const story = (patch: number, src = picture(30)): StoryDoc => ({
  schema: 1,
  source: 'local',
  id: `whats-new-0.1.${patch}`,
  kind: 'whatsNew',
  title: { text: `News ${patch}` },
  slides: [{ id: 'one', elements: [{ type: 'image', src, at: { x: 0, y: 0 } }] }],
});

test('stories are kept whole; a list that is too large, or a file that cannot be read, changes nothing', () => {
  const dataFolder = newFolder();
  const path = join(dataFolder, 'kept-stories.json');
  const kept = createKeptStories({ dataFolder });
  expect(kept.read([], from)).toEqual([]);
  kept.write([[story(1), { ...story(2), source: 'service' }, story(1)]], from);
  const saved = JSON.stringify([story(1)]);
  expect(readFileSync(path, 'utf8')).toBe(saved);

  const large = Array.from({ length: 6 }, (_, patch) => story(patch, picture(1_400_000)));
  expect(() => kept.write([large], from)).toThrow('kept stories are too large to save');
  expect(readFileSync(path, 'utf8')).toBe(saved);

  writeFileSync(path, JSON.stringify([{ id: 'torn' }, story(3)]));
  expect(kept.read([], from)).toEqual([story(3)]);
  writeFileSync(path, saved.slice(0, 40));
  expect(kept.read([], from)).toEqual([]);

  const elsewhere = newFolder();
  mkdirSync(join(elsewhere, 'kept-stories.json'));
  const unread = createKeptStories({ dataFolder: elsewhere });
  expect(() => unread.write([[story(1)]], from)).toThrow('could not be saved');
  rmdirSync(join(elsewhere, 'kept-stories.json'));
  unread.write([[story(1)]], from);
  expect(unread.read([], from)).toEqual([story(1)]);
});
