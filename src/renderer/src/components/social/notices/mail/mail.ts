import { parseDeepLink } from '../../../../../../shared/links';
import { isRecord, type Json, list, record, text, word } from '../../../../../../shared/read';

/** A mail that the service has sent the user, as it keeps it for a while. */
export interface MailCopy {
  readonly subject?: string;
  readonly sentTo?: string;
  /** It is kept no longer. */
  readonly expired: boolean;
  readonly blocks: readonly MailBlock[];
  /** All of it, where it has no blocks. */
  readonly text: string;
}

export interface MailSpan {
  readonly text: string;
  readonly href?: string;
  readonly b: boolean;
  readonly i: boolean;
}

export type MailBlock =
  | { t: 'heading' | 'code'; text: string }
  | { t: 'p' | 'panel' | 'subcopy'; spans: readonly MailSpan[] }
  | { t: 'ul' | 'ol'; items: readonly (readonly MailSpan[])[] }
  | { t: 'button'; href: string; text: string }
  | { t: 'table'; rows: readonly (readonly [label: string, value: string])[] }
  | { t: 'hr' };

const readSpans = (value: unknown): MailSpan[] =>
  list(value, (span) =>
    isRecord(span)
      ? { text: text(span.text), href: word(span.href), b: span.b === true, i: span.i === true }
      : undefined,
  );

/** A block that only a newer service knows shows nothing. */
function readBlock(value: unknown): MailBlock | undefined {
  const block: Json = record(value);
  const { t } = block;
  switch (t) {
    case 'h1':
    case 'h2':
    case 'h3':
      return { t: 'heading', text: text(block.text) };
    case 'code':
      return { t, text: text(block.text) };
    case 'p':
    case 'panel':
    case 'subcopy':
      return { t, spans: readSpans(block.spans) };
    case 'ul':
    case 'ol':
      return { t, items: list(block.items, readSpans) };
    case 'button':
      return { t, href: text(block.href), text: text(block.text) };
    case 'table':
      return {
        t,
        rows: list(block.rows, (row) => (Array.isArray(row) ? ([text(row[0]), text(row[1])] as const) : undefined)),
      };
    case 'hr':
      return { t };
    default:
      return undefined;
  }
}

export function readMailCopy(answer: unknown): MailCopy {
  const mail = record(answer);
  return {
    subject: word(mail.subject),
    sentTo: word(mail.sentTo),
    expired: mail.expired === true,
    blocks: list(mail.blocks, readBlock),
    text: text(mail.text),
  };
}

const ADDRESS = /(https?:\/\/[^\s<>"')]+)/;

/** The text in pieces: every second one is an address. */
export const splitAddresses = (whole: string): string[] => whole.split(ADDRESS);

/** Only these leave the program. */
export const isWebAddress = (href: string): boolean => /^https?:\/\//i.test(href);

/** Where the user looks through their devices: the program has a page for it. */
export function opensDevices(href: string): boolean {
  const address = href.trim();
  if (parseDeepLink(address)?.kind === 'devices') return true;
  return (
    isWebAddress(address) &&
    URL.canParse(address) &&
    new URL(address).pathname.replace(/\/+$/, '') === '/devices/review'
  );
}
