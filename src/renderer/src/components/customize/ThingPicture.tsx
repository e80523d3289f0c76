import type { ItemPlace } from '../pet/placement';

interface ThingPictureProps {
  path: string;
  fill: string;
  /** On the pet it may be wider than it is drawn. */
  place: ItemPlace;
}

/** Shows all of the drawing and nothing else: things lie anywhere in their box, and some are small there. */
function fit(picture: SVGSVGElement | null): void {
  const box = picture?.querySelector('g')?.getBBox();
  if (!picture || !box) return;
  const side = Math.max(box.width, box.height);
  const [x, y] = [box.x + (box.width - side) / 2, box.y + (box.height - side) / 2];
  picture.setAttribute('viewBox', `${x} ${y} ${side} ${side}`);
}

/** A thing that the plus skin can wear. */
export const ThingPicture = ({ path, fill, place: { sx, sy } }: ThingPictureProps) => (
  <svg ref={fit} className="thing" width={24} height={24} aria-hidden="true">
    <g>
      <path transform={`scale(${sx} ${sy})`} d={path} fill={fill} style={{ color: fill }} />
    </g>
  </svg>
);
