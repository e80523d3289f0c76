/*
 * Builds the fixed table behind a language picker: one `system` entry, then the languages, with a
 * flag, a name in the language itself and an English name. Each row goes through `option`, which
 * turns positions into named fields.
 */
import type { Lang } from './languages';

export interface LangOption {
  /**
   * `system` is offered beside the language codes, so code that needs a `Lang` must rule it out
   * first.
   */
  code: Lang | 'system';
  /** In the language itself; empty where the picker shows a text of its own. */
  label: string;
  flag: string;
  /**
   * Empty for `system`, as its label is.
   */
  english: string;
}

/**
 * Flag, label and English name are all plain strings, so two swapped arguments still compile.
 */
const option = (code: LangOption['code'], flag: string, label: string, english: string): LangOption => ({
  code,
  label,
  flag,
  english,
});

/** The languages in the order in which a picker shows them. */
export const LANG_OPTIONS: readonly LangOption[] = [
  option('system', '🌐', '', ''),
  option('en', '🇬🇧', 'English', 'English'),
  option('zh', '🇨🇳', '简体中文', 'Chinese Simplified'),
  option('hi', '🇮🇳', 'हिन्दी', 'Hindi'),
  option('es', '🇪🇸', 'Español', 'Spanish'),
  option('fr', '🇫🇷', 'Français', 'French'),
  option('pt-BR', '🇧🇷', 'Português (Brasil)', 'Portuguese Brazil'),
  option('pt', '🇵🇹', 'Português', 'Portuguese Portugal'),
  option('de', '🇩🇪', 'Deutsch', 'German'),
  option('it', '🇮🇹', 'Italiano', 'Italian'),
  option('nl', '🇳🇱', 'Nederlands', 'Dutch'),
  option('pl', '🇵🇱', 'Polski', 'Polish'),
  option('tr', '🇹🇷', 'Türkçe', 'Turkish'),
  option('sv', '🇸🇪', 'Svenska', 'Swedish'),
  option('fi', '🇫🇮', 'Suomi', 'Finnish'),
  option('cs', '🇨🇿', 'Čeština', 'Czech'),
  option('ro', '🇷🇴', 'Română', 'Romanian'),
  option('uk', '🇺🇦', 'Українська', 'Ukrainian'),
  option('ja', '🇯🇵', '日本語', 'Japanese'),
  option('ko', '🇰🇷', '한국어', 'Korean'),
  option('vi', '🇻🇳', 'Tiếng Việt', 'Vietnamese'),
  option('th', '🇹🇭', 'ไทย', 'Thai'),
  option('id', '🇮🇩', 'Bahasa Indonesia', 'Indonesian'),
  option('ms', '🇲🇾', 'Bahasa Melayu', 'Malay'),
  option('fil', '🇵🇭', 'Filipino', 'Filipino'),
  option('bn', '🇧🇩', 'বাংলা', 'Bengali'),
];
