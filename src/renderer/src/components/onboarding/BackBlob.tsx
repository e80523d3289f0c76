/*
 * Draws the pet's outline as a square SVG, filled with a radial gradient from one given colour to
 * the other and topped with two faint white highlights.
 */
import { useId } from 'react';
import { BODY } from '../pet/FreeFigure';

interface BackBlobProps {
  top: string;
  bottom: string;
  /** Its width and height. */
  size: number;
}

/** The pet from behind. */
export function BackBlob({ top, bottom, size }: BackBlobProps) {
  // An SVG id counts for the whole page, so two blobs with one id could take each other's colours.
  // Only letters and digits are kept from React's id, so that it fits into url(#…).
  const coat = `back-${useId().replace(/[^a-z0-9]/gi, '')}`;
  return (
    <svg width={size} height={size} viewBox="0 0 240 240" aria-hidden="true">
      <radialGradient id={coat} cx="50%" cy="35%" r="75%">
        <stop stopColor={top} />
        <stop offset="1" stopColor={bottom} />
      </radialGradient>
      <path d={BODY} fill={`url(#${coat})`} />
      <ellipse cx={98} cy={74} rx={26} ry={15} fill="#fff" opacity={0.16} />
      <ellipse cx={150} cy={64} rx={7} ry={4} fill="#fff" opacity={0.22} />
    </svg>
  );
}
