import type { ColorScheme } from '../../../../shared/pet/colors';
import { FreeFigure, type FreeLook } from '../pet/FreeFigure';

const FRAMES = { face: '54 58 132 132', full: '20 -8 200 230' };

interface MiniFaceProps extends FreeLook {
  scheme: ColorScheme;
  /** The face alone, or all of it with room for a hat. */
  frame: keyof typeof FRAMES;
}

/** The look of one thing on the free pet. */
export const MiniFace = ({ frame, ...drawn }: MiniFaceProps) => (
  <FreeFigure {...drawn} className="mini-face" view={FRAMES[frame]} plain />
);
