import { expect, test } from 'vitest';
import { readMusic } from './music';

const sound = { id: 1, title: 'Rain', categoryId: 2, kind: 'streamed', tags: ['soft'], liked: true, playable: true };

test('of a catalogue only what makes sense is read, and no address that could do harm', () => {
  const tracks = [
    sound,
    { ...sound, title: 'The same again' },
    { ...sound, id: '2' },
    { ...sound, id: 3, categoryId: null },
    null,
    { id: 4, categoryId: 'x', durationSeconds: -1, generatorParams: [], tags: 'soft', liked: 1, playable: 'yes' },
    ...['javascript:alert(1)', 'http://example.org/a.png', 'https://example.org/a.png") url("b'].map((iconUrl, n) => ({
      ...sound,
      id: 5 + n,
      iconUrl,
    })),
    { ...sound, id: 8, iconUrl: 'https://example.org/a.png?size=2' },
    { ...sound, id: 9, iconUrl: 'data:image/svg+xml;base64,PHN2Zy8+' },
  ];
  const read = readMusic({ categories: [{ id: 2, name: 'Rain' }, { name: 'Nobody' }, 7], tracks });
  expect(read?.categories).toEqual([{ id: 2, name: 'Rain' }]);
  expect(read?.tracks[0]).toEqual(sound);
  expect(read?.tracks[1]).toEqual({
    id: 4,
    title: '',
    categoryId: 'x',
    kind: '',
    tags: [],
    liked: false,
    playable: false,
  });
  expect(read?.tracks.slice(2).map(({ id, iconUrl }) => [id, iconUrl])).toEqual([
    [5, undefined],
    [6, undefined],
    [7, undefined],
    [8, 'https://example.org/a.png?size=2'],
    [9, 'data:image/svg+xml;base64,PHN2Zy8+'],
  ]);
  expect(readMusic({ tracks })).toBeNull();
});
