import { expect, test } from 'vitest';
import type { ClientCompatView } from '../../bridge/clientCompat';
import { applyVerdict, readStatusBody, readStatusHeaders, type Verdict } from './verdict';

const NOTHING = { updateBy: null, minimum: null, downloadUrl: null, note: null };

test.each<[string, unknown, number, object | null]>([
  [
    'a plain status',
    { status: ' Outdated ', update_by: ' 2026-04-01 ' },
    200,
    { status: 'outdated', updateBy: '2026-04-01' },
  ],
  ['an unknown status', { status: 'fine' }, 200, null],
  ['no record', ['ok'], 200, null],
  ['a refusal by name', { status: 'ok', error: 'client_unsupported' }, 403, { status: 'unsupported' }],
  ['a refusal by number', null, 426, { status: 'unsupported' }],
  ['a newest version that is empty', { status: 'ok', latest: ' ' }, 200, { status: 'ok', latest: null }],
  [
    'an address of the web',
    { status: 'ok', download_url: 'https://a.example' },
    200,
    { downloadUrl: 'https://a.example' },
  ],
  ['an address of something else', { status: 'ok', downloadUrl: 'file:///a' }, 200, { downloadUrl: null }],
])('reads %s in a body', (_, body, code, verdict) => {
  const read = readStatusBody(body, code);
  if (verdict === null) expect(read).toBeNull();
  else expect(read).toEqual({ ...NOTHING, status: 'ok', ...verdict });
});

test('headers count only with a status', () => {
  const said = { 'x-tovrin-update-by': '2026-04-01', 'x-tovrin-latest': '' };
  expect(readStatusHeaders(new Headers(said))).toBeNull();
  expect(readStatusHeaders(new Headers({ ...said, 'x-tovrin-client-status': ' OUTDATED ' }))).toEqual({
    status: 'outdated',
    updateBy: '2026-04-01',
  });
});

const VIEW: ClientCompatView = {
  status: 'unsupported',
  updateBy: null,
  latest: '3.1',
  minimum: '3.0',
  downloadUrl: 'https://tovrin.example/download',
  note: 'Sorry.',
  phase: 'none',
  download: 'failed',
  percent: null,
};

test.each<[string, Verdict, Partial<ClientCompatView>]>([
  ['the same again, in a header', { status: 'unsupported', updateBy: '2026-04-01' }, {}],
  ['the same again, in a body', { status: 'unsupported', minimum: null, note: null }, { note: null }],
  ['a new minimum', { status: 'unsupported', minimum: '4.0', latest: null }, { minimum: '4.0', latest: null }],
  [
    'another status',
    { status: 'outdated', updateBy: '2026-04-01', downloadUrl: 'https://a.example' },
    { status: 'outdated', updateBy: '2026-04-01', minimum: null, note: null, downloadUrl: 'https://a.example' },
  ],
])('%s', (_, verdict, changes) => {
  expect(applyVerdict(VIEW, verdict)).toEqual({ ...VIEW, ...changes });
});
