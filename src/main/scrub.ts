/**
 * Takes out of a text what names a person or opens an account, before the text is logged or leaves the machine: the
 * names of user folders, e-mail addresses and tokens. A folder's name may hold blanks, so without a slash or quote after
 * it the rest of the line goes too.
 */
export const scrubText = (text: string): string =>
  text
    .replace(/(^|[\\/])(users|home)([\\/]+)[^\\/"'`<>:\r\n]+/gi, '$1$2$3~')
    // Each run of letters is looked at once, with or without a domain: long runs stay cheap.
    .replace(/[\w.%+-]+(@(?:[a-z0-9-]+\.)+[a-z]{2,})?/gi, (run, domain?: string) => (domain ? '[email]' : run))
    .replace(/\b(bearer\s+)[\w.~+/=-]{8,}/gi, '$1[token]')
    .replace(/\b\d{1,10}\|[a-z0-9]{30,}\b/gi, '[token]');
