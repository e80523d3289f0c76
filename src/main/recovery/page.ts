/*
 * Builds the recovery page as one string of HTML, with its style and picture inside, and reads a
 * button's address back into an action. recoveryHtml makes links from ORIGIN and an action; the
 * window that shows the page hands the address of a followed link to recoveryActionOf. Both sides
 * must therefore agree on ORIGIN and the action names. Nothing is kept between calls: the page
 * follows from its arguments alone.
 */
import type { Language } from '../language';

/** `slow`: the page does not get ready. `closed`: it kept closing, and the program gave up reopening it. */
export type RecoveryKind = 'slow' | 'closed';
export type RecoveryAction = 'retry' | 'safe' | 'log';

/** The page has no scripts, so its buttons are links to a place that cannot exist; the core sees where they lead. */
const ORIGIN = 'https://recovery.tovrin.invalid';

/**
 * The whole address must match: "/safe" gives 'safe', while "/safe?" or another host gives
 * undefined. A new RecoveryAction has to join this list too, or its link leads to nothing.
 */
export function recoveryActionOf(address: string): RecoveryAction | undefined {
  const actions: RecoveryAction[] = ['retry', 'safe', 'log'];
  return actions.find((action) => address === `${ORIGIN}/${action}`);
}

const ESCAPES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };
/**
 * One pass replaces each sign once, so an ampersand brought in by a replacement is not escaped
 * again. The quotes matter because lang goes into an attribute.
 */
export const escapeHtml = (text: string): string => text.replace(/[&<>"']/g, (sign) => ESCAPES[sign] ?? sign);

/**
 * Shared by the page's style and the window's background, so both have the same colour before and
 * after the page is drawn.
 */
export const recoveryGround = (dark: boolean): string => (dark ? '#131427' : '#f6f5ff');

export interface RecoveryPage {
  kind: RecoveryKind;
  dark: boolean;
  lang: string;
  mt: Language['mt'];
  /** A PNG picture of the pet. */
  pet: Uint8Array | undefined;
}

export function recoveryHtml({ kind, dark, lang, mt, pet }: RecoveryPage): string {
  // Labels, title and body get into the page through here, so a translation cannot add markup.
  const text = (key: Parameters<typeof mt>[0]) => escapeHtml(mt(key));
  const button = (action: RecoveryAction, label: string, main: boolean) =>
    `<a class="button${main ? ' primary' : ''}" href="${ORIGIN}/${action}">${label}</a>`;
  const retry = (main: boolean) =>
    button('retry', text(kind === 'slow' ? 'recovery.reload' : 'recovery.tryAgain'), main);
  const safe = (main: boolean) => button('safe', text('recovery.safe'), main);

  // The content policy admits nothing but data: pictures and inline styles, so the picture has to
  // be embedded. kind goes in unescaped, as it is one of two fixed words. The advised button comes
  // last: reloading for 'slow', the safe start for 'closed'.
  return `<!doctype html>
<html lang="${escapeHtml(lang)}" dir="ltr" data-kind="${kind}">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="default-src 'none'; img-src data:; style-src 'unsafe-inline'">
<meta name="viewport" content="width=device-width">
<title>Tovrin</title>
<style>${style(dark)}</style>
</head>
<body>
<main>
${pet ? `<img src="data:image/png;base64,${Buffer.from(pet).toString('base64')}" width="84" height="84" alt="">` : ''}
<h1>${text(`recovery.${kind}.title`)}</h1>
<p>${text(`recovery.${kind}.body`)}</p>
<p class="hint">${text('recovery.safeHint')}</p>
<nav>${kind === 'slow' ? safe(false) + retry(true) : retry(false) + safe(true)}</nav>
<footer><a href="${ORIGIN}/log">${text('recovery.showLog')}</a><p>${text('recovery.logHint')}</p></footer>
</main>
</body>
</html>`;
}

/**
 * The colours are settled when the page is built, from the dark the caller worked out, so an open
 * page does not follow a later change of theme.
 */
const style = (dark: boolean): string => `
:root {
  color-scheme: ${dark ? 'dark' : 'light'};
  --ground: ${recoveryGround(dark)};
  --ink: ${dark ? '#ffffff' : '#23244d'};
  --quiet: ${dark ? '#afafb6' : '#5e5f7f'};
  --edge: ${dark ? '#898a93' : '#7c7c9a'};
  --accent: ${dark ? '#7c83ff' : '#5a61e0'};
  --on-accent: ${dark ? '#131427' : '#ffffff'};
  --link: ${dark ? '#9499ff' : '#4e53c0'};
}
* { box-sizing: border-box; margin: 0; }
body {
  display: grid;
  min-height: 100vh;
  padding: 32px 24px;
  place-items: center;
  background: var(--ground);
  color: var(--ink);
  font: 14px/20px -apple-system, BlinkMacSystemFont, "Segoe UI Variable Text", "Segoe UI", "Cantarell", "Noto Sans", system-ui, sans-serif;
}
main { width: 100%; max-width: 440px; }
img { display: block; margin: 0 auto 20px; }
h1 { margin-bottom: 8px; font-size: 20px; line-height: 26px; font-weight: 600; }
p { text-wrap: pretty; }
.hint { margin-top: 12px; }
.hint, footer { color: var(--quiet); font-size: 12px; line-height: 16px; }
nav { display: flex; flex-wrap: wrap; justify-content: flex-end; gap: 8px; margin: 24px 0; }
a { border-radius: 4px; color: var(--link); }
a:focus-visible { outline: 2px solid var(--link); outline-offset: 2px; }
.button {
  min-height: 36px;
  padding: 7px 16px;
  border: 1px solid var(--edge);
  border-radius: 18px;
  color: var(--ink);
  font-weight: 600;
  text-decoration: none;
}
.button:hover { border-color: var(--ink); }
.primary { border-color: var(--accent); background: var(--accent); color: var(--on-accent); }
footer p { margin-top: 4px; }
`;
