import { expect, test } from 'vitest';
import type { Outcome } from './contract';
import { answerOf, readRefusal } from './refusal';

const answered = (status: number, body?: unknown): Outcome => ({
  kind: 'answer',
  ok: status < 300,
  status,
  body,
  headers: new Headers(),
});
const broken = new Error('fetch failed');
const noAnswer: Outcome = { kind: 'no-answer', why: 'server', sent: true, status: null, error: broken };

test('a refusal is read whatever shape it has', () => {
  const body = { message: 'No.', code: 7, errors: { name: ['Too long.', 'Rude.'], email: 'Unknown.', code: [] } };
  expect(readRefusal(body)).toEqual({
    message: 'No.',
    reason: '',
    code: '',
    error: '',
    fields: { name: 'Too long.', email: 'Unknown.', code: '' },
  });
  expect(readRefusal('<html>')).toEqual({ message: '', reason: '', code: '', error: '', fields: {} });
});

test.each<[string, Outcome, object]>([
  ['nobody is signed in', { kind: 'signed-out' }, new Error('I18N::error.signInFriends')],
  ['the service rests', { kind: 'cooling-down' }, new Error('HTTP429::Easy there, the server is catching up.')],
  ['nothing came back', noAnswer, broken],
  ['the service said nothing', answered(500), new Error('HTTP500::')],
  [
    'the service said why',
    answered(422, { message: 'No.', code: 'full' }),
    expect.objectContaining({ message: 'HTTP422::No.', code: 'full' }),
  ],
])('when %s, the error says so', (_, outcome, error) => {
  expect(() => answerOf(outcome, 'I18N::error.signInFriends')).toThrow(error as Error);
});

test('a success says what it says, or nothing', () => {
  expect(answerOf(answered(200, ['Ben']), '')).toEqual(['Ben']);
  expect(answerOf(answered(204), '')).toEqual({});
});
