import { clamp } from '../shared/read';
import { OVERLAY_LAYOUTS, type OverlayLayout } from '../shared/stream';

interface Asked {
  token: string;
  layout: OverlayLayout;
  /** Of every size. */
  scale: number;
}

/** The wishes in the page's address. The scale is the streamer's own addition. */
export function readAddress(search: string): Asked {
  const given = new URLSearchParams(search);
  const scale = Number(given.get('scale') ?? 1);
  return {
    token: given.get('k') ?? '',
    layout: OVERLAY_LAYOUTS.find((layout) => layout === given.get('layout')) ?? 'pet-timer',
    scale: Number.isNaN(scale) ? 1 : clamp(scale, 0.5, 3),
  };
}
