/*
 * Draws a decorative hill as one SVG string and lays the pet over it in React. The string is built
 * at the first render from the placement table and the shared picture sheet, then held in a module
 * variable for later renders.
 */
import '../../village/village.css';
import type { CSSProperties } from 'react';
import type { ArtId } from '../../../../../shared/village/pictures';
import { artHeight } from '../../../../../shared/village/scene';
import { Blob } from '../../pet/Blob';
import { artUrl, pictureSheet } from '../../village/art/pictures';

/** Where things stand on the hill, and how wide they are. */
const THINGS: readonly [asset: ArtId, x: number, y: number, w: number][] = [
  ['tree-b-7', 128, 146, 84],
  ['lamp-a-3', 400, 128, 32],
  ['bench-b-3', 452, 142, 56],
  ['tree-a-4', 58, 184, 40],
];

/**
 * Takes x as the middle and y as the ground, so a picture is shifted left by half its width and up
 * by its height. The lamp, 32 wide at x 400, starts at 384; its shade gets ry 2.5, since 32 * 0.07
 * is just 2.24.
 */
const thing = ([asset, x, y, w]: (typeof THINGS)[number]) => {
  const h = artHeight(asset, w);
  return (
    `<ellipse class="hillock-shade" cx="${x}" cy="${y}" rx="${w * 0.44}" ry="${Math.max(2.5, w * 0.07)}"/>` +
    `<use href="${artUrl(asset)}" x="${x - w / 2}" y="${y - h}" width="${w}" height="${h}"/>`
  );
};

/** Somebody can come and sit here. */
const PLACE = 'M0-54C14-54 23-43 23-29S14 0 0 0s-23-15-23-29S-14-54 0-54z';

let drawn: string | undefined;
/**
 * SVG paints in source order, so the hill must come before what stands on it. The glass is placed
 * by hand around x 399.8 to sit on the lamp at 400, and has to be moved along with that entry.
 */
const draw = () =>
  `<defs>${pictureSheet()}<linearGradient id="hillock" x2="0.1" y2="1"><stop class="hillock-top"/><stop offset="1" class="hillock-foot"/></linearGradient></defs>
  <path d="M20 214C70 128 180 104 286 104S502 128 552 214z" fill="url(#hillock)"/>${THINGS.map(thing).join('')}
 <rect class="hillock-glass" x="392.5" y="55.8" width="14.6" height="16.4" rx="4.3"/>
  <ellipse class="hillock-shade" cx="286" cy="150" rx="25" ry="5"/>
  ${[218, 354].map((x) => `<path class="hillock-place" transform="translate(${x} 144)" d="${PLACE}"/>`).join('')}`;

/** The user's pet on its hill, with places for those to come. */
export function Hillock() {
  drawn ??= draw();
  return (
    <div className="village hillock" style={{ '--glow': 'transparent' } as CSSProperties} aria-hidden="true">
      <svg
        viewBox="0 0 572 214"
        // biome-ignore lint/security/noDangerouslySetInnerHtml: the program's own drawings.
        dangerouslySetInnerHTML={{ __html: drawn }}
      />
      <span>
        <Blob mood="idle" size="fill" />
      </span>
    </div>
  );
}
