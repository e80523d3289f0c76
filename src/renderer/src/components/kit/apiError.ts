import type { CatalogKey, Translate } from '../../../../i18n/translate';
import { readFailure } from '../../failure';

/**
 * The trouble between the service and the page. The core tells it in the message of the error that a request fails
 * with:
 *
 *     HTTP<status>::<detail>    the service refused
 *     I18N::<key>               the core refused, before any call
 *     anything else             words of whatever broke the connection
 *
 * A detail is a message or an `I18N::<key>`; where it is about one field of a form, the field's name and `@@` stand before it.
 */
export type ApiErrorKind = 'rate' | 'server' | 'notfound' | 'other';

interface ApiError {
  /** 0 when the service has not answered. */
  status: number;
  message: string;
  field?: string;
}

function parse(error: unknown): ApiError {
  const { status, said } = readFailure(error);
  const [, field] = /^([a-z_]+)@@/i.exec(said) ?? [];
  return { status, message: said.replace(/^.*?@@/s, '').trim(), field };
}

export const apiErrorStatus = (error: unknown): number => parse(error).status;

/** The field of a form that the refusal is about. */
export const errField = (error: unknown): string | undefined => parse(error).field;

export function apiErrorKind(error: unknown): ApiErrorKind {
  const { status } = parse(error);
  if (status === 429) return 'rate';
  if (status >= 500) return 'server';
  return status === 404 ? 'notfound' : 'other';
}

/** The text that the message names in place of words. */
const i18nKeyOf = (message: string): string | undefined => /^I18N::([\w.-]+)$/.exec(message)?.[1];

const NETWORK = [
  'AbortError',
  'TimeoutError',
  'ECONNRESET',
  'ECONNREFUSED',
  'ETIMEDOUT',
  'ENOTFOUND',
  'EAI_AGAIN',
  'fetch failed',
  'operation was aborted',
  'network (error|request failed)',
  'socket hang up',
  // An answer that broke off, and whatever the desktop shell's own network reports.
  '^terminated$',
  'net::ERR_',
];
const NETWORK_FAILURE = new RegExp(NETWORK.join('|'), 'i');

const isNetworkFailure = (message: string): boolean => NETWORK_FAILURE.test(message);

/** The same with the service's own words, where it knows better than any fixed text what stood in the way. */
export function errMsg(t: Translate, error: unknown): string {
  const { message } = parse(error);
  const key = i18nKeyOf(message);
  if (key) {
    const text = t(key as CatalogKey & 'common.close');
    // A newer service may name what this version has no words for.
    return text === key ? t('error.generic') : text;
  }
  return isNetworkFailure(message) ? t('error.network') : message || t('error.generic');
}

/** The sentence that tells the user. */
export function apiErrorText(t: Translate, error: unknown): string {
  const kind = apiErrorKind(error);
  return kind === 'rate' || kind === 'server' ? t(`error.${kind}`) : errMsg(t, error);
}
