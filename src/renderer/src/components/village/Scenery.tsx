/*
 * Turns the shared list of scenery into one SVG string, in which each thing refers by `<use>` to a
 * symbol of the picture sheet. The drawn things are kept for the whole module, while the
 * definitions and the optional edge mask are put around them by the component.
 */
import { memo, useRef } from 'react';
import { artHeight, scenery, type Scenery as Thing, viewport } from '../../../../shared/village/scene';
import { artUrl, pictureSheet } from './art/pictures';

/** Blurs are given in twelfths of a stage unit. */
const soft = (twelfths: number) => (twelfths / 12).toFixed(2);

function drawThing({ asset, x, y, w, rot = 0, opacity = 1, flip, tint, shadow, contact }: Thing, at: number): string {
  // The origin is the middle of the foot: with w 40 and h 60 the picture spans -20 to 20 across
  // and -60 to 0 down, so turning and flipping leave the foot in place.
  const h = artHeight(asset, w);
  const picture = `<use href="${artUrl(asset)}" x="${-w / 2}" y="${-h}" width="${w}" height="${h}"/>`;
  // The picture may reach beyond its box.
  const all = `x="${-w}" y="${-h - w}" width="${2 * w}" height="${h + 2 * w}"`;
  // The picture is its own alpha mask, so the colour falls only where something is painted;
  // `isolation` keeps the blend off what lies behind. `at` keeps the mask ids apart.
  const tinted =
    tint && tint.amount > 0
      ? `<g style="isolation:isolate">${picture}<mask id="village-mask${at}" style="mask-type:alpha" maskUnits="userSpaceOnUse" ${all}>${picture}</mask>` +
        `<rect ${all} fill="${tint.color}" opacity="${tint.amount}" style="mix-blend-mode:${tint.mode}" mask="url(#village-mask${at})"/></g>`
      : picture;
  const cast =
    shadow && shadow.opacity > 0
      ? `filter:drop-shadow(${soft(shadow.dx)}px ${soft(shadow.dy)}px ${soft(shadow.blur)}px rgb(0 0 0/${shadow.opacity}))`
      : '';
  const dark =
    contact && contact.opacity > 0
      ? `<ellipse cy="${contact.dy}" rx="${(w * contact.w) / 2}" ry="${(w * contact.h) / 2}" opacity="${contact.opacity}" style="filter:blur(${soft(contact.blur)}px)"/>`
      : '';
  // The flip acts before the turn, so `rot` leans a flipped thing the same way.
  const turned = `${rot ? `rotate(${rot})` : ''}${flip ? 'scale(-1 1)' : ''}`;
  return `<g transform="translate(${x} ${y})">${dark}<g transform="${turned}" opacity="${opacity}" style="${cast}">${tinted}</g></g>`;
}

/** Clear at both sides and at the foot; the part between is the product of the two. */
function fading(): string {
  const { x, y, w, h } = viewport;
  const stop = (offset: number, opacity: number) =>
    `<stop offset="${offset}" stop-color="#fff" stop-opacity="${opacity}"/>`;
  const box = `x="${x}" y="${y}" width="${w}" height="${h}"`;
  // White stops make opacity the mask's value: 2% in from the left and 95% down, 0.5 × 0.5 leaves
  // 0.25.
  return (
    `<linearGradient id="village-sides">${stop(0, 0)}${stop(0.04, 1)}${stop(0.96, 1)}${stop(1, 0)}</linearGradient>` +
    `<linearGradient id="village-foot" x2="0" y2="1">${stop(0.9, 1)}${stop(1, 0)}</linearGradient>` +
    `<mask id="village-side-mask" maskUnits="userSpaceOnUse" ${box}><rect ${box} fill="url(#village-sides)"/></mask>` +
    `<mask id="village-fades" maskUnits="userSpaceOnUse" ${box}><g mask="url(#village-side-mask)"><rect ${box} fill="url(#village-foot)"/></g></mask>`
  );
}

let drawn: string | undefined;

/** All that stands in the village. It never changes, and is painted once. */
export const Scenery = memo(function Scenery({ fades }: { fades: boolean }) {
  const { x, y, w, h } = viewport;
  drawn ??= scenery.map(drawThing).join('');
  // The ref keeps the first object, so `fades` counts as it was at mount.
  const html = useRef({
    __html: `<defs>${pictureSheet()}${fading()}</defs><g${fades ? ' mask="url(#village-fades)"' : ''}>${drawn}</g>`,
  });
  return (
    <svg
      className="village-scenery"
      viewBox={`${x} ${y} ${w} ${h}`}
      aria-hidden="true"
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the program's own drawings.
      dangerouslySetInnerHTML={html.current}
    />
  );
});
