/*
 * Checks what a member is called on and off air, where a missing or blank stream name must give
 * null and not the real name.
 */
import { expect, test } from 'vitest';
import { memberLabel, onStreamName } from './memberNames';

const sam = { name: 'Sam', petName: 'Mochi', streamName: ' Sammy ' };

test.each([
  // member, on air, is the user, label
  [sam, false, false, 'Mochi (Sam)'],
  [{ ...sam, petName: '' }, false, false, 'Sam'],
  [sam, true, false, 'Sammy'],
  [sam, true, true, null],
  [{ ...sam, streamName: '  ' }, true, false, null],
  [{ name: 'Sam' }, true, false, null],
])('%o on air: %s, the user: %s, is called %s', (member, streaming, isMe, label) => {
  expect(memberLabel(member, streaming, isMe)).toBe(label);
  // The pet name is dropped on air, so both functions must agree.
  if (streaming) expect(onStreamName(member, streaming, isMe)).toBe(label);
});
