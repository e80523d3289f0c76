import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { must } from './setup.mjs';
import { FOLDER, keyOf, languageFolders } from './texts.mjs';

/** Each form with its ending: a counted text has all that the language uses. */
function formsOf(lang, [one, other]) {
  if (other === undefined) return [['', one]];
  const forms = new Intl.PluralRules(lang).resolvedOptions().pluralCategories;
  return forms.map((form) => [`#${form}`, form === 'one' ? one : other]);
}

/** Where the entries of a key stand in an English file, with those of its forms. */
function placeOf(key, source) {
  const entry = new RegExp(`^  '${key.replaceAll('.', '\\.')}(?:#\\w+)?':\\s+(['"]).*\\1,\\n`, 'gm');
  return [...source.matchAll(entry)].at(-1);
}

/** Puts a text behind another into all languages, in English until somebody translates it. Answers what is wrong. */
export function addText(before, key, ...texts) {
  const after = keyOf(before ?? '');
  if (!/^[\w.]+$/.test(key ?? '') || texts.length < 1 || texts.length > 2) {
    return 'Asked for: add <after> <key> <text>, or add <after> <key> <text for one> <text for others>';
  }
  const english = join(FOLDER, 'en');
  const files = readdirSync(english).map((name) => ({ name, source: readFileSync(join(english, name), 'utf8') }));
  if (files.some(({ source }) => placeOf(key, source))) return `${key} is there already`;
  const file = files.find(({ source }) => placeOf(after, source));
  if (!file) return `There is no text ${after}`;

  const { index, 0: last } = placeOf(after, file.source);
  const lines = formsOf('en', texts).map(([form, text]) => `  '${key}${form}': ${JSON.stringify(text)},\n`);
  const end = index + last.length;
  const path = join(english, file.name);
  writeFileSync(path, file.source.slice(0, end) + lines.join('') + file.source.slice(end));
  must('npx', ['biome', 'format', '--write', path]);

  for (const lang of languageFolders()) {
    const twin = join(FOLDER, lang, file.name.replace(/ts$/, 'json'));
    const entries = Object.entries(JSON.parse(readFileSync(twin, 'utf8')));
    const place = entries.findLastIndex(([entry]) => keyOf(entry) === after);
    entries.splice(place + 1 || entries.length, 0, ...formsOf(lang, texts).map(([form, text]) => [key + form, text]));
    writeFileSync(twin, `${JSON.stringify(Object.fromEntries(entries), null, 2)}\n`);
  }
  return null;
}
