import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { runnerImport } from 'vite';
import { root } from './setup.mjs';

export const FOLDER = join(root, 'src', 'i18n');
const LIST = 'virtual:texts';

/** A language lies in a folder of JSON files, one for each file of `en`. */
export const languageFolders = (folder = FOLDER) =>
  readdirSync(folder, { withFileTypes: true })
    .filter((entry) => entry.isDirectory() && entry.name !== 'en')
    .map(({ name }) => name);

/** The texts of a language, file by file. */
export const readFiles = (lang, folder = FOLDER) =>
  Object.fromEntries(
    readdirSync(join(folder, lang))
      .filter((file) => file.endsWith('.json'))
      .map((file) => [file.slice(0, -5), JSON.parse(readFileSync(join(folder, lang, file), 'utf8'))]),
  );

/** The pet's lines about its things; undefined where a language has no such file yet. */
export function keepsakeLines(lang) {
  const file = join(root, 'src/renderer/src/assets/tokenLines', `${lang}.json`);
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : undefined;
}

export const readSources = async () => (await runnerImport(join(FOLDER, 'sources.ts'), { configFile: false })).module;

/** The finished languages, with English where one has a gap, so that no page needs a second catalog. */
async function readLanguages(folder) {
  const sources = await readSources();
  const { english, fillGaps } = sources;
  const catalogs = { en: english };
  for (const lang of languageFolders(folder)) {
    const own = Object.assign({}, ...Object.values(readFiles(lang, folder)));
    catalogs[lang] = fillGaps(bind(lang, own), english);
  }
  return { ...sources, catalogs };
}

/** Blanks at which no line may break: those before some marks in French, and after words of one letter. */
const BINDING = {
  fr: / (?=[?!:;»])|(?<=«) /g,
  pl: /(?<=(?:^|[\s(„])[aiouwz]) /gi,
  cs: /(?<=(?:^|[\s(„])[aikosuvz]) /gi,
};

/** A hyphen after a single letter, as in "E-Mail": no line ends there either. */
const HYPHEN = /(?<![\p{L}\p{M}\p{N}-])\p{Script=Latin}-(?=\p{L})/gu;
const WORD_JOINER = '\u2060';

/**
 * Words that browsers part wrongly at the end of a line, Thai ones in the middle of a syllable: their dictionary lacks them,
 * or takes letters of a neighbour to them.
 */
const WHOLE = {
  th: [
    'แชตบอต แชต บอต โปรเจกต์ ออบเจกต์ สตอรี่ แท็บ สตรีค สตรีมเมอร์ สตรีม ฟรีซ คลาวด์ โอเวอร์เลย์ พรอมต์ โทเค็น สคีมา',
    'แกลเลอรี มินิมอล ฮาร์ดคอร์ ชิลล์ ชาเลนจ์ ทริป เลเวล แพ็กเกจ แดชบอร์ด วิดีโอคอล เรียลไทม์ ไอเดีย แพลงก์ ลิสต์ เมาท์',
    'นิรันดร์ ซูเปอร์โนวา โอเชียเนีย อนิเมะ มังงะ ซีรีส์ พรีเซนต์ บันทึก กระดาษ หนึ่ง กลับ กลุ่ม กล่อง กรอก ขอมอบ แป้ก',
    'ไฮไฟว์ อูคูเลเล ทิวลิป ทอฟริน ไซแอน เทอร์ควอยซ์ ฟลามิงโก เชอร์รี เทียร่า เฟโดรา พิลกริม ซานต้า แอ็กชัน ป๊อปคอร์น',
    'สตรอว์เบอร์รี กรุ๊งกริ๊ง แซก',
  ].flatMap((words) => words.split(' ')),
  ja: ['満たした'],
};
/** Names of badges too long for a line of their tile, and where a hyphen may part them: browsers know no such places. */
const PARTED = {
  de: ['Siebenund-vierzig'],
  fi: ['neljäkymmentä-seitsemän', 'Paukku-serpentiini'],
  nl: ['Sterrenkaart-maker'],
  sv: ['Sällskaps-människa'],
  uk: ['Першо-проходець'],
};
const SOFT_HYPHEN = '\u00ad';
/** Between a Thai word and its neighbour a line may end. Without this sign, the browser would look for another place. */
const ZERO_SPACE = '\u200b';
const THAI = /[\u0e01-\u0e2e\u0e30-\u0e45\u0e47-\u0e4e]/;

/** What a browser would part is joined. */
function joined(word, lang) {
  const parts = new Intl.Segmenter(lang, { granularity: lang === 'th' ? 'word' : 'grapheme' });
  return Array.from(parts.segment(word), ({ segment }) => segment).join(WORD_JOINER);
}

/** Answers a function that lets the lines of a text end only where words allow it. */
function wordKeeper(lang) {
  const words = new Map([
    ...(WHOLE[lang] ?? []).map((word) => [word, joined(word, lang)]),
    ...(PARTED[lang] ?? []).map((word) => [word.replace('-', ''), word.replace('-', SOFT_HYPHEN)]),
  ]);
  if (words.size === 0) return (text) => text;
  const any = new RegExp([...words.keys()].sort((one, other) => other.length - one.length).join('|'), 'g');
  return (text) =>
    text.replace(any, (word, at) => {
      const gap = (neighbour = '') => (THAI.test(neighbour) ? ZERO_SPACE : '');
      return gap(text[at - 1]) + words.get(word) + gap(text[at + word.length]);
    });
}

function bind(lang, texts) {
  const keepWords = wordKeeper(lang);
  const bound = (text) => {
    const whole = keepWords(text.replace(HYPHEN, `$&${WORD_JOINER}`));
    return BINDING[lang] ? whole.replace(BINDING[lang], '\u00a0') : whole;
  };
  return Object.fromEntries(Object.entries(texts).map(([entry, text]) => [entry, bound(text)]));
}

/** A Vite plugin. Makes the module by which a page loads a language: the texts of the first frame, and the rest. */
export function texts(folder) {
  let languages;
  return {
    name: 'texts',
    resolveId: (id) => (id.startsWith(LIST) ? `\0${id}` : null),
    async load(id) {
      const [, spoken] = /\/tokenLines\/([\w-]+)\.json$/.exec(id) ?? [];
      if (spoken) return wordKeeper(spoken)(readFileSync(id, 'utf8'));
      if (!id.startsWith(`\0${LIST}`)) return null;
      languages ??= readLanguages(folder);
      const { catalogs, isInFrame } = await languages;
      const [, lang, part] = id.split('/');
      if (!lang) {
        const load = (lang, part) => `${part}: () => import('${LIST}/${lang}/${part}')`;
        const lines = Object.keys(catalogs).map(
          (lang) => `'${lang}': { ${load(lang, 'frame')}, ${load(lang, 'rest')} }`,
        );
        return `export const texts = { ${lines.join(',\n')} };`;
      }
      const wanted = Object.entries(catalogs[lang]).filter(([entry]) => isInFrame(entry) === (part === 'frame'));
      return `export const catalog = ${JSON.stringify(Object.fromEntries(wanted))};`;
    },
  };
}

/**
 * Writes the file that the core reads for each language but English, which it has in itself. Menus, notifications and Twitch
 * need no signs for the ends of lines.
 */
export async function writeCoreTexts(outDir) {
  const { catalogs, coreTexts, withoutBreaks } = await readLanguages();
  const keys = new Set(Object.keys(coreTexts).map(keyOf));
  mkdirSync(outDir, { recursive: true });
  for (const [lang, catalog] of Object.entries(catalogs)) {
    if (lang === 'en') continue;
    const own = Object.entries(catalog).filter(([entry]) => keys.has(keyOf(entry)));
    writeFileSync(join(outDir, `${lang}.json`), withoutBreaks(JSON.stringify(Object.fromEntries(own))));
  }
}

export const keyOf = (entry) => entry.replace(/#.*/, '');

/**
 * The faults in the files of a language: texts, and files that are no twin of an English one. Missing texts are told
 * apart.
 */
export function checkLanguage(lang, own, { files, english, catalogFaults, missingTexts }) {
  const catalog = Object.assign({}, ...Object.values(own));
  const strays = Object.entries(own).flatMap(([file, texts]) => {
    const twin = new Set(Object.keys(files[file] ?? {}).map(keyOf));
    return Object.keys(texts)
      .filter((entry) => !twin.has(keyOf(entry)))
      .map((entry) => `${entry} does not belong into ${file}.json`);
  });
  return {
    faults: [...strays, ...catalogFaults(lang, catalog, english)],
    missing: missingTexts(lang, catalog, english),
  };
}
