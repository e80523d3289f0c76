import { expect, test } from 'vitest';
import type { MusicTrack } from '../../../shared/media/music';
import { foldWords, matchSoundscape, scoreTrack } from './soundscape';

const CATEGORIES = [
  { id: 1, name: 'Ocean' },
  { id: 2, name: 'Rain & water' },
] as never;
const track = (title: string, tags: string[] = [], categoryId = 0, playable = true): MusicTrack => ({
  ...{ id: 1, title, tags, categoryId, playable },
  kind: 'streamed',
  liked: false,
});

test.for<[text: string, score: number, title: string, tags?: string[], category?: string]>([
  ['Rain', 100, 'Rain'],
  ['Forêt!', 100, 'Foret'],
  ['Rain', 80, 'Rain on the roof'],
  ['lo', 80, 'Slow piano'],
  ['heavy rain tonight', 70, 'Rain'],
  ['Ocean waves at night', 70, 'Ocean'],
  ['binaural-beats', 60, 'Two tones', ['Binaural beats']],
  ['ocean', 55, 'Deep blue', [], 'Ocean'],
  ['Ocean waves at night', 0, 'Deep blue', ['dark']],
  ['waves of the ocean', 40, 'Deep blue', ['waves', 'night'], 'Ocean'],
  ['ocean waves', 50, 'Deep blue', ['waves', 'night'], 'Ocean'],
  ['go', 0, 'Deep blue', ['go on']],
])('"%s" scores %i for "%s"', ([said, score, title, tags = [], category = '']) => {
  const text = foldWords(said);
  const words = text.split(' ').filter(({ length }) => length >= 3);
  expect(scoreTrack(text, words, { title, tags }, category)).toBe(score);
});

test('the best match is played, of equals any one, and none that is not the user’s', () => {
  const [rain, again, roof] = [track('Rain'), track('Rain'), track('Rain on the roof')];
  const tracks = [roof, track('Rain', [], 0, false), rain, again, track('Night train', ['train'], 2)];
  const find = (text: string, rand = 0) => matchSoundscape(text, tracks, CATEGORIES, () => rand);
  expect([find('rain'), find('rain', 0.99), find('rain', 1)]).toEqual([rain, again, again]);
  expect([find(''), find('?!'), find('bagpipes')]).toEqual([undefined, undefined, undefined]);
  expect(find('rain & water')?.title).toBe('Rain');
});
