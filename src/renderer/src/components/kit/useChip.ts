import { type CSSProperties, useMemo } from 'react';
import { mixHex } from '../../../../lib/color/rgb';
import { chipOn } from '../../../../lib/color/wash';
import { usePalette } from '../../usePalette';
import { NO_COLOR } from './labels';
import { useRowGround } from './rowGround';

/**
 * The style of a chip in its own colour. Its ink is solved for the row that it stands in; elsewhere for the grounds of
 * pages and menus.
 */
export function useChip(color = NO_COLOR): CSSProperties {
  const palette = usePalette();
  const grounds = useRowGround();
  return useMemo(() => {
    const { light, canvas, surface } = palette;
    const ink = light ? mixHex(color, '#000000', 0.45) : color;
    const chip = chipOn(color, ink, light ? 0.2 : 0.15, grounds ?? [canvas, surface], palette);
    return { '--tint': color, '--chip': chip.tint, '--chip-hover': chip.hover, color: chip.ink } as CSSProperties;
  }, [color, palette, grounds]);
}
