import { expect, test } from 'vitest';
import { isDevShortcut } from './shortcuts';

test.each([
  [{ key: 'F12' }, true],
  [{ key: 'F5', shift: true }, true],
  [{ key: 'F5', type: 'keyUp' }, false],
  [{ code: 'KeyR', control: true }, true],
  [{ code: 'KeyR', meta: true, shift: true }, true],
  [{ code: 'KeyR' }, false],
  [{ code: 'KeyI', control: true, shift: true }, true],
  [{ code: 'KeyJ', meta: true, alt: true }, true],
  [{ code: 'KeyC', control: true }, false],
  [{ code: 'KeyC', shift: true }, false],
] as const)('%j is a key for developers: %s', (input, blocked) => {
  expect(isDevShortcut({ type: 'keyDown', ...input })).toBe(blocked);
});
