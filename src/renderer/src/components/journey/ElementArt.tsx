import type { CSSProperties } from 'react';
import type { JourneyElementData } from '../../../../shared/media/scenes';
import { tintOf } from './ladder';

interface ElementArtProps {
  el: JourneyElementData;
  url: string;
  /** How much of its tile it takes at most. */
  fit?: string;
  /** Its width, in place of that. */
  widthPx?: number;
}

/** The picture of something that stands in a world, in the middle of its tile. */
export function ElementArt({ el, url, fit = '74%', widthPx }: ElementArtProps) {
  const color = tintOf(el);
  if (color) {
    const side = widthPx ?? fit;
    // The address is a quoted text: nothing in it can end the style.
    const style: CSSProperties = { width: side, background: color, maskImage: `url(${JSON.stringify(url)})` };
    return <span className="element-art is-tinted" style={style} />;
  }
  const size = widthPx === undefined ? { width: fit, height: fit } : { width: widthPx };
  return <img className="element-art" src={url} alt="" draggable={false} style={size} />;
}
