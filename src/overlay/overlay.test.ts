import { createElement } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test, vi } from 'vitest';
import { readAddress } from './address';
import { clockText, secondsLeft } from './clock';
import { Pet } from './Pet';
import { followPicture, type Picture } from './picture';

test.each([
  ['?k=a%20b&layout=bar&scale=10', { token: 'a b', layout: 'bar', scale: 3 }],
  ['?layout=timer&scale=abc', { token: '', layout: 'pet-timer', scale: 1 }],
  ['?scale=', { token: '', layout: 'pet-timer', scale: 0.5 }],
])('the address %s is read as it was meant', (search, asked) => {
  expect(readAddress(search)).toEqual(asked);
});

test.each([
  [125, true, 0, '2:05'],
  [125, true, 2400, '2:03'],
  [125, false, 2400, '2:05'],
  [3725, true, 0, '1:02:05'],
  [1, true, 9000, '0:00'],
])('%s seconds, running: %s, read %s ms later as %s', (remaining, running, later, text) => {
  expect(clockText(secondsLeft({ remaining, running, at: 1000 }, 1000 + later))).toBe(text);
});

test('the pet celebrates what viewers do from then on, and is gone while the core cannot be reached', () => {
  vi.useFakeTimers();
  const source = { close: vi.fn() } as unknown as EventSource;
  vi.stubGlobal(
    'EventSource',
    vi.fn(function open() {
      return source;
    }),
  );
  const shown: (Picture | null)[] = [];
  const end = followPicture('key', (picture) => shown.push(picture));
  const hear = (data: unknown) =>
    source.onmessage?.({ data: typeof data === 'string' ? data : JSON.stringify(data) } as MessageEvent);
  const frame = (seq: number) => hear({ members: [{ k: 1 }], react: seq ? { kind: 'raid', seq } : null });
  const party = () => shown.at(-1)?.party;

  frame(7);
  expect(party()).toBe(false);
  frame(8);
  expect(party()).toBe(true);
  vi.advanceTimersByTime(2000);
  frame(8);
  hear('nonsense');
  expect([party(), shown.length]).toEqual([true, 3]);
  expect(shown[2]?.members).toBe(shown[0]?.members);
  vi.advanceTimersByTime(1500);
  expect(party()).toBe(false);

  source.onerror?.({} as Event);
  expect(shown.at(-1)).toBeNull();
  // A core that has begun anew counts anew.
  frame(0);
  expect(party()).toBe(false);
  frame(1);
  expect(party()).toBe(true);
  end();
  expect(source.close).toHaveBeenCalledOnce();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('viewers see no other pet while the program starts', () => {
  const drawn = (look: object | null) => renderToStaticMarkup(createElement(Pet, { look, mood: 'idle' }));
  expect(drawn(null)).not.toContain('svg');
  expect(drawn({ color: 'amber' })).toContain('svg');
});
