/**
 * Checks the texts of a language in seconds, and what the pet says about its things: `npm run texts nl`, or all languages
 * without a name. With `reader` behind it, it also lists what only a reader can judge: texts that are as in English, and
 * English words in another script.
 *
 * `npm run texts add <after> <key> <text>` puts a text behind another into all languages.
 */
import { addText } from './add-text.mjs';
import { checkLanguage, keepsakeLines, languageFolders, readFiles, readSources } from './texts.mjs';

const [chosen, reader] = process.argv.slice(2);
if (chosen === 'add') {
  const fault = addText(...process.argv.slice(3));
  if (fault) console.error(fault);
  process.exit(fault ? 1 : 0);
}
const sources = await readSources();
function print(title, lines) {
  // Among all languages only those in which something is wrong are of interest.
  if (chosen || lines.length > 0) console.log([`${title}: ${lines.length}`, ...lines.map((l) => `  ${l}`)].join('\n'));
}

function printForReader(own) {
  const texts = Object.entries(Object.assign({}, ...Object.values(own)));
  const latin =
    texts.filter(([, text]) => /\p{L}/u.test(text.replace(/[\p{Script=Latin}]|\{\w+\}/gu, ''))).length <
    texts.length / 2;
  const english = ([entry, text]) => sources.english[entry] === text && /\p{L}/u.test(text.replace(/\{\w+\}/g, ''));
  const words = ([, text]) => text.replace(/\{\w+\}|Tovrin|Twitch|Discord|OBS/g, '').match(/\p{Script=Latin}{2,}/gu);
  const line = ([entry, text]) => `${entry}: ${text}`;
  print('As in English', texts.filter(english).map(line));
  if (!latin) print('With words in Latin letters', texts.filter((text) => words(text) && !english(text)).map(line));
}

for (const lang of chosen ? [chosen] : languageFolders()) {
  const own = readFiles(lang);
  const { faults, missing } = checkLanguage(lang, own, sources);
  const said = keepsakeLines(lang);
  const unsaid = said ? sources.keepsakeFaults(lang, said, keepsakeLines('en')) : ['the file is missing'];
  if (!chosen) console.log(lang);
  if (reader) printForReader(own);
  print('Missing', missing.length > 40 ? [`all from ${missing[0]} to ${missing.at(-1)}`] : missing);
  print('Faults', faults);
  print('Lines about keepsakes', unsaid);
  if (faults.length > 0 || (said && unsaid.length > 0)) process.exitCode = 1;
}
