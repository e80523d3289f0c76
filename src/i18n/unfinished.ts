import type { Lang } from './languages';

/** Languages whose texts are still being written. The build leaves them out, and the check forgives them missing texts. */
export const UNFINISHED: readonly Lang[] = [
  'nl',
  'fr',
  'es',
  'pt',
  'pt-BR',
  'it',
  'de',
  'pl',
  'tr',
  'sv',
  'zh',
  'th',
  'id',
  'ko',
  'hi',
  'bn',
  'vi',
  'fi',
  'cs',
  'ro',
  'ms',
  'fil',
  'uk',
];
