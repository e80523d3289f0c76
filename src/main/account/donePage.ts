import type { Language } from '../language';
import { escapeHtml } from '../recovery/page';

/**
 * Narrows the text keys to those with `.done.` inside, so a key meant for another place does not
 * compile here.
 */
type Key = Parameters<Language['mt']>[0] & `${string}.done.${string}`;

/**
 * The page that the browser shows when it has brought the user back from somebody else's page. It loads nothing. The
 * reason of a failure is told in the program.
 */
export const doneHtml = (
  { getLang, mt }: Pick<Language, 'getLang' | 'mt'>,
  { title, body }: { title: Key | false; body: Key },
): string => `<!doctype html>
<html lang="${getLang()}">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="default-src 'none'; style-src 'unsafe-inline'">
<meta name="viewport" content="width=device-width">
<title>Tovrin</title>
<style>${STYLE}</style>
</head>
<body>
<main>
${PET}
${title ? `<h1>${escapeHtml(mt(title))}</h1>` : ''}
<p>${escapeHtml(mt(body))}</p>
</main>
</body>
</html>`;

/**
 * Drawn inline because the page's policy, `default-src 'none'`, would block an image file. The id
 * and the class are hooks: `url(#coat)` fills the body, and `.eyes` is what the style sheet makes
 * blink. Screen readers skip the drawing through `aria-hidden`.
 */
const PET = `<svg viewBox="0 0 240 240" width="160" height="160" fill="#1e1b3a" aria-hidden="true">
<defs><radialGradient id="coat" cx="50%" cy="35%" r="75%"><stop offset="0" stop-color="#7c83ff"/><stop offset="1" stop-color="#5a61e0"/></radialGradient></defs>
<path fill="url(#coat)" d="M120 28C166 28 196 64 196 112C196 168 164 208 120 208C76 208 44 168 44 112C44 64 74 28 120 28z"/>
<g fill="#ff9db1" opacity=".55"><ellipse cx="84" cy="132" rx="13" ry="8"/><ellipse cx="156" cy="132" rx="13" ry="8"/></g>
<g class="eyes"><ellipse cx="100" cy="110" rx="9" ry="12"/><ellipse cx="140" cy="110" rx="9" ry="12"/><g fill="#fff"><circle cx="103" cy="106" r="3"/><circle cx="143" cy="106" r="3"/></g></g>
<path d="M106 148Q120 164 134 148" fill="none" stroke="#1e1b3a" stroke-width="5" stroke-linecap="round"/>
</svg>`;

/**
 * Works as an inline style because the page's policy has `'unsafe-inline'` for styles. The blink
 * rests until 95% of 4.4 s, so the eyes start to close at 4.18 s, are nearly shut at 4.29 s and
 * open again at 4.4 s. `transform-box: fill-box` makes them shrink towards their own middle
 * instead of that of the whole drawing. Both animations stop for users who ask for less motion.
 */
const STYLE = `
:root { color-scheme: dark; }
* { margin: 0; }
body {
  display: grid;
  min-height: 100vh;
  place-items: center;
  background: #131427;
  color: #fff;
  font: 14px/20px -apple-system, BlinkMacSystemFont, "Segoe UI Variable Text", "Segoe UI", "Cantarell", "Noto Sans", system-ui, sans-serif;
}
main { max-width: 440px; padding: 32px 24px; text-align: center; }
svg { margin-bottom: 24px; filter: drop-shadow(0 0 36px #7c83ff66); animation: float 4s ease-in-out infinite; }
.eyes { transform-box: fill-box; transform-origin: center; animation: blink 4.4s infinite; }
h1 { margin-bottom: 8px; font-size: 20px; line-height: 26px; font-weight: 600; }
p { color: #afafb6; text-wrap: pretty; }
@keyframes float { 50% { transform: translateY(-8px); } }
@keyframes blink { 0%, 95%, 100% { transform: none; } 97.5% { transform: scaleY(0.1); } }
@media (prefers-reduced-motion: reduce) { svg, .eyes { animation: none; } }
`;
