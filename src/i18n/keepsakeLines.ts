/** The pet's words about its things, in one language: a file of `assets/tokenLines`. */
export interface KeepsakeFile {
  _about: string;
  objects: Readonly<Record<string, { topic: string; lines: readonly (readonly string[])[] }>>;
  keepsake: readonly (readonly string[])[];
}

/** By how a line ends. */
const ENDS: readonly [langs: string, end: RegExp][] = [
  ['hi bn', /[।?!]$/],
  ['ja', /[。?!]$/],
  ['zh', /[。？！]$/],
  ['th', /[^.\s]$/],
];
const END = /[.?!]$/;

/** They write the pet's name in their own letters, where it calls itself by it. */
const OWN_LETTERS = ['ja', 'ko', 'th', 'hi', 'bn', 'uk'];
const WITH_DIGITS = ['ja', 'ko'];
const LONGEST = 66;

/** The faults that keep lines from being said, a text for each. English is held against itself. */
export function keepsakeFaults(lang: string, file: KeepsakeFile, english: KeepsakeFile): string[] {
  const faults: string[] = [];
  const spoken = new Set<string>();
  const end = ENDS.find(([langs]) => langs.split(' ').includes(lang))?.[1] ?? END;

  function check(place: string, line: readonly string[] | undefined, model: readonly string[]): void {
    const [text = '', face] = line ?? [];
    const tell = (what: string) => faults.push(`${place} ${what}`);
    if (!text) return void tell('is missing');
    if (face !== model[1]) tell(`has the face ${face}, not ${model[1]}`);
    if (spoken.has(text)) tell('says the same as another');
    spoken.add(text);
    if (lang !== 'en' && text === model[0]) tell('is still English');
    if (!end.test(text)) tell('does not end as a sentence');
    if (text.length > LONGEST) tell(`is longer than ${LONGEST} characters`);
    // A line is typed as it stands.
    if (text !== text.trim().normalize() || /[^\S ]| {2}|\p{Surrogate}|[{}<>*]/u.test(text)) {
      tell('has characters that no line may have');
    }
    if (/\d/.test(text) && !WITH_DIGITS.includes(lang)) tell('has digits: numbers are words');
    const named = model[0]?.includes('Tovrin') === true;
    if (text.includes('Tovrin') && (!named || OWN_LETTERS.includes(lang))) tell('names Tovrin');
  }

  if (Object.keys(file.objects).join() !== Object.keys(english.objects).join()) {
    faults.push('The things are not the English ones, in their order');
  }
  for (const [key, { topic, lines }] of Object.entries(english.objects)) {
    const own = file.objects[key];
    if (own && own.topic !== topic) faults.push(`${key} has the topic "${own.topic}", not "${topic}"`);
    if (own && own.lines.length !== lines.length) faults.push(`${key} has ${own.lines.length} lines`);
    lines.forEach((line, at) => {
      check(`${key} ${at + 1}`, own?.lines[at], line);
    });
  }
  if (file.keepsake.length !== english.keepsake.length) faults.push(`keepsake has ${file.keepsake.length} lines`);
  english.keepsake.forEach((line, at) => {
    check(`keepsake ${at + 1}`, file.keepsake[at], line);
  });
  return faults;
}
