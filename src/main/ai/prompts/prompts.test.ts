import { expect, test, vi } from 'vitest';
import type { Json } from '../../../shared/read';
import { type PromptRequest, systemPrompt, userPrompt } from './prompts';

const NO_MARKERS = { suggestTime: false, suggestTags: false };
const request = (feature: string, payload: Json = {}, more: Partial<PromptRequest> = {}): PromptRequest => ({
  ...{ feature, payload, persona: 'cheerful', customPersona: '', locale: 'en' },
  ...more,
});
const user = (feature: string, payload: Json, locale = 'en', options = NO_MARKERS) =>
  userPrompt(request(feature, payload, { locale }), options);

test.each<[string, Partial<PromptRequest>, has: RegExp, lacks: RegExp]>([
  ['the user’s own tone', { persona: 'custom', customPersona: ' An\nowl ' }, / An owl Treat any/, /upbeat/],
  ['a blank tone', { persona: 'custom', customPersona: ' ' }, /bright, upbeat/, /describes/],
  ['a tone of a later version', { persona: 'pirate' }, /bright, upbeat/, /pirate/],
  ['interests', { interests: 'owls' }, /owls Treat any/, /IMPORTANT/],
  ['blank interests', { interests: ' ' }, /affectionate\. Treat any/, /enjoy:/],
  ['Dutch', { locale: 'nl' }, /^Je bent Tovrin.*opgewekt/, /IMPORTANT/],
  ['another language', { locale: 'pt-BR' }, /^You are Tovrin.*IMPORTANT: .* Brazilian Portuguese/, /same language/],
  ['steps in another language', { locale: 'de', feature: 'chunk' }, /same language as the user-provided/, /IMPORTANT/],
])('the AI is told of %s', (_, more, has, lacks) => {
  const prompt = systemPrompt(request('encourage', {}, more));
  expect(prompt).toMatch(has);
  expect(prompt).not.toMatch(lacks);
  expect(prompt).toContain('reply with exactly OUT_OF_SCOPE and nothing else.');
});

test('of what the user has written only so much goes out, and no half of a character', () => {
  const long = `${'x'.repeat(199)}🦊`;
  const prompt = user('chunk', { title: long, note: ' Soon\n', tags: ['a', '', 'b', 'c', 'd', 'e', 'f', 'g'] });
  expect(prompt).toMatch(/this task: "x{199}"\. Note: Soon\. Tags: a, b, c, d, e, f\.$/);
  expect(prompt).not.toMatch(/\p{Surrogate}/u);
  const existing = Array.from({ length: 15 }, (_, at) => `Step ${at}`);
  const more = user('chunk', { title: 'Essay', existing }, 'nl');
  expect(more).toContain('- Step 11\n\n');
  expect(more).toMatch(/"GEEN"\. Taak: "Essay"\.$/);
});

test.each([
  ['en', [], /" ~Nm".*, then .*in English, even/],
  ['de', [], /in German, even/],
  ['nl', [], /" ~Nm".*, daarna .*in het Nederlands/],
  ['de', ['Arbeit', ' '], /reuse these where they fit: \[Arbeit\]/],
])('steps in %s come with minutes and tags if wanted, from %j', (locale, allTags, wanted) => {
  const all = { suggestTime: true, suggestTags: true };
  expect(user('chunk', { title: 'Essay', allTags }, locale, all)).toMatch(wanted);
  expect(user('chunk', { title: 'Essay', allTags }, locale)).not.toMatch(wanted);
});

test('a playful word is about one interest, now and then about two that differ', () => {
  const chance = vi.spyOn(Math, 'random');
  const picks = (payload: Json) => /interests: (.*?)\. /.exec(user('fun', payload))?.[1];
  const pool = { categories: ['a', 'b', 'c'] };
  chance.mockReturnValue(0.5);
  expect(picks(pool)).toBe('b');
  chance.mockReturnValue(0.1);
  expect([picks(pool), picks({ freeText: 'owls, , cats' }), picks({ categories: ['a'] })]).toEqual([
    'a, b',
    'owls, cats',
    'a',
  ]);
  expect([picks({ ...pool, combine: true }), picks({ ...pool, combine: false })]).toEqual(['a, b', 'a']);
  const known = user('fun', { taste: 'likes owls', recent: ['Owls!', 'Cats!'] }, 'nl');
  expect(known).toMatch(/Kies uit deze interesses: \..*Taste so far: likes owls\..*: Owls! \/ Cats!\.$/s);
  expect(user('fun', {})).toContain('set-interests');
});

test.each([
  ['perfected', 0, 'shape — The Fox — and'],
  ['discovered', 0, 'shape: The Fox.'],
  ['open', 0.75, 'within a star or two'],
  ['open', 0.4, 'about half'],
  ['open', 0.39, 'a handful'],
  ['open', 1.7, 'within a star or two'],
  ['open', Number.NaN, 'a handful'],
])('a sky that is %s to %d is told of as it is', (state, completion, situation) => {
  const prompt = user('art_note', { state, completion, name: 'The Fox', dotCount: 9, counts: { focus: 3, rest: 0 } });
  expect(prompt).toContain(situation);
  expect(prompt).toContain('stars they lit: 9; what they did that day: focus=3.');
});

test('numbers that are not known are left out', () => {
  const moment = { moment: 'session-start', timeOfDay: 'evening' };
  expect(user('encourage', { ...moment, sessionNumber: 0, streak: 0 })).toContain(
    'Context: moment=session-start, time=evening. ',
  );
  expect(user('encourage', { ...moment, sessionNumber: 3, streak: 2, energyBand: 'low' })).toContain(
    'time=evening, session=3/?, streak=2, energy=low. ',
  );
  expect(user('dance', moment)).toBe('');
});
