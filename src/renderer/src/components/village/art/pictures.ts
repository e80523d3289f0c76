import { type ArtId, artSizes, isArt } from '../../../../../shared/village/pictures';
import { paints } from './brush';
import { furniture } from './furniture';
import { ground } from './ground';
import { lamps } from './lamps';
import { stones } from './stones';
import { things } from './things';
import { trees } from './trees';

/** Every picture of the village, in the box that `artSizes` gives it. */
const pictures: Record<ArtId, string> = {
  ...{ ...trees, ...lamps, ...stones, ...furniture, ...things },
  // It is drawn where it stands.
  'plat-t4': `<g transform="scale(${871 / 760}) translate(-415 -194.7)">${ground()}</g>`,
};

/** The address by which a drawing shows the picture; empty when there is none. */
export const artUrl = (id: string): string => (isArt(id) ? `#village-${id}` : '');

/** The pictures behind those addresses. */
export const pictureSheet = (): string =>
  paints() +
  Object.entries(pictures)
    .map(([id, drawing]) => {
      const [w, h] = isArt(id) ? artSizes[id] : [];
      return `<symbol id="village-${id}" viewBox="0 0 ${w} ${h}" overflow="visible">${drawing}</symbol>`;
    })
    .join('');
