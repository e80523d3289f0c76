import { expect, test } from 'vitest';
import { type DeepLink, parseDeepLink, parseGroupInvite } from './links';

const devices: DeepLink = { kind: 'devices' };
const invite = (code: string): DeepLink => ({ kind: 'group-invite', code });

test.each<[string, DeepLink | null]>([
  ['TOVRIN://Settings/Devices/?from=mail', devices],
  [' tovrin:///settings/devices#x ', devices],
  ['tovrin://settings', null],
  ['tovrin://g/ab12cd', invite('AB12CD')],
  ['tovrin://dashboard/groups/join/AB12?ref=1', invite('AB12')],
  ['tovrin://open/G/abcd/', invite('ABCD')],
  ['tovrin://g/abc', null],
  ['tovrin://g/abcdefghijklmnopq', null],
  ['tovrin://AB12CD', null],
  ['https://tovrin.example/g/AB12CD', null],
  ['', null],
])('the link %j', (link, parsed) => {
  expect(parseDeepLink(link)).toEqual(parsed);
});

test.each([
  [' ab12 ', 'AB12'],
  ['https://tovrin.example/en/g/ab12#top', 'AB12'],
  ['ab1', null],
  ['ab-12', null],
  ['ab12\nhello', null],
])('the typed code %j', (typed, code) => {
  expect(parseGroupInvite(typed)).toBe(code);
});
