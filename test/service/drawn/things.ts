/**
 * Pictures of 64 × 64 of what joins the worlds of the journey: lit from the upper left like all else, and bright, as they
 * hang in a night sky.
 */
const LIGHTS = `<defs>
<radialGradient id="light" cx=".32" cy=".22" r=".8"><stop stop-color="#fff" stop-opacity=".42"/><stop offset=".75" stop-color="#fff" stop-opacity="0"/></radialGradient>
<radialGradient id="halo"><stop stop-color="#fff3c8" stop-opacity=".85"/><stop offset=".25" stop-color="#ffe0a0" stop-opacity=".35"/><stop offset="1" stop-color="#ffe0a0" stop-opacity="0"/></radialGradient>
</defs>`;

/**
 * Paints the same outline twice, first in its flat colour and then with the white gradient from
 * LIGHTS. That gradient is measured against the box around each shape, so the shine sits at the
 * upper left whatever the size.
 */
const lit = (d: string, fill: string) => `<path fill="${fill}" d="${d}"/><path fill="url(#light)" d="${d}"/>`;
/**
 * The gradient is fully transparent at its rim, so r is where the glow has faded out and no edge
 * shows.
 */
const halo = (x: number, y: number, r: number) => `<circle cx="${x}" cy="${y}" r="${r}" fill="url(#halo)"/>`;
/**
 * Path data instead of a circle element, because lit needs an outline that it can fill twice. Two
 * half turns start at the leftmost point: ball(46, 23, 8) goes from 38 to 54 and back. The minus
 * sign is written into the text, so r must be positive.
 */
const ball = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 1 ${2 * r} 0a${r} ${r} 0 1 1-${2 * r} 0z`;
/**
 * Four tips at distance r, joined by curves that are pulled to 0.12 r from the centre, which makes
 * the sides hollow. With spark(50, 14, 6) the top tip is at 50, 8 and the right one at 56, 14. A
 * larger factor makes a plumper star.
 */
const spark = (x: number, y: number, r: number, fill = '#fff3c8') =>
  `<path fill="${fill}" d="M${x} ${y - r}Q${x + r * 0.12} ${y - r * 0.12} ${x + r} ${y}Q${x + r * 0.12} ${y + r * 0.12} ${x} ${y + r}Q${x - r * 0.12} ${y + r * 0.12} ${x - r} ${y}Q${x - r * 0.12} ${y - r * 0.12} ${x} ${y - r}z"/>`;

/**
 * The order decides which id gets which picture: with nine entries, ids 0 and 9 are both the star.
 * Adding or moving one changes the pictures of existing ids.
 */
const THINGS: readonly string[] = [
  // A star.
  halo(32, 32, 26) + spark(32, 32, 17),
  // A cloud.
  `${lit('M16 46a10 10 0 0 1 0-20 14 14 0 0 1 26-5 12.5 12.5 0 0 1 6 25z', '#a9a6e6')}${spark(50, 14, 6)}`,
  // A comet.
  `<path d="M6 54Q26 46 40 24l8 8Q28 48 6 54z" fill="#8fb7ff" opacity=".45"/><path d="M16 48Q32 40 42 26l5 5Q34 44 16 48z" fill="#cfe0ff" opacity=".7"/>${lit(ball(46, 23, 8), '#eaf2ff')}`,
  // A lantern.
  `${halo(32, 33, 30)}<path d="M32 5v9M32 54v6" stroke="#c98f5a" stroke-width="2" stroke-linecap="round"/>${lit('M32 14c13 0 20 8 20 19s-7 19-20 19-20-8-20-19 7-19 20-19z', '#f7973f')}<path d="M32 14c-9 5-9 33 0 38M32 14c9 5 9 33 0 38" fill="none" stroke="#c9601f" stroke-width="1.5" opacity=".55"/><ellipse cx="32" cy="35" rx="7" ry="10" fill="#fff3c8" opacity=".85"/><path d="M25 14h14M25 52h14" stroke="#9c5a34" stroke-width="4" stroke-linecap="round"/>`,
  // A moon.
  `${lit('M40 8a24 24 0 1 0 16 31A19.5 19.5 0 0 1 40 8z', '#f6dfa6')}<circle cx="22" cy="38" r="3" fill="#d9b877" opacity=".6"/><circle cx="31" cy="47" r="2" fill="#d9b877" opacity=".6"/>`,
  // A kite.
  `${lit('M40 6l14 22-26 14L18 18z', '#6fd6c2')}<path d="M40 6L28 42M18 18l36 10" stroke="#2f8f86" stroke-width="1.5"/><path d="M28 42c-8 2-2 8-9 9s-3 7-9 7" fill="none" stroke="#ffdca8" stroke-width="2" stroke-linecap="round"/>`,
  // A planet.
  `${lit(ball(32, 32, 16), '#e58f7b')}<path d="M18.5 24Q32 31 46.5 25M16.5 34Q32 42 47.5 35" fill="none" stroke="#b9605c" stroke-width="3" opacity=".5"/><path d="M17.5 38.5C8 44 4 48 6 50.5c3.5 4.5 20-2 34-12S60 18 57.5 14C56 11.5 50.5 13 43.5 17.5" fill="none" stroke="#ffdca8" stroke-width="3" stroke-linecap="round"/>`,
  // A rocket.
  `<g transform="rotate(38 32 32)"><path d="M27 47h10l-5 12z" fill="#ffb84d"/><path d="M22 34l-7 10 8 1zM42 34l7 10-8 1z" fill="#e2607a"/>${lit('M32 5c8 7 11 15 11 24 0 7-2 13-4 18H25c-2-5-4-11-4-18 0-9 3-17 11-24z', '#f1f0ff')}<circle cx="32" cy="25" r="5" fill="#5a61e0"/><circle cx="30.5" cy="23.5" r="1.5" fill="#fff" opacity=".8"/></g>`,
  // A balloon.
  `${lit('M32 6c11 0 19 8 19 18 0 9-8 15-13 22H26c-5-7-13-13-13-22C13 14 21 6 32 6z', '#fb8f7e')}<path d="M32 6c5 4 7 10 7 18 0 9-2 15-4 22h-6c-2-7-4-13-4-22 0-8 2-14 7-18z" fill="#ffd9a0"/><path d="M27.5 46l1 6M36.5 46l-1 6" stroke="#ffe9c9" stroke-width="1.2"/><rect x="27" y="51" width="10" height="7" rx="2" fill="#a8653f"/>`,
];

const encoder = new TextEncoder();
/**
 * Encoded once on loading, so equal ids share one array, and writing to it would change later
 * answers too. Each picture carries its own LIGHTS, as its fills refer to them by id.
 */
const drawn = THINGS.map((thing) =>
  encoder.encode(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64" width="256" height="256">${LIGHTS}${thing}</svg>`,
  ),
);

/** The picture of the element with this id; after the last it begins anew. */
export const thing = (id: number) => drawn[id % drawn.length] as Uint8Array;
