/*
 * Gives the shared meter the look of the growth page; a tint becomes its style, so callers cannot
 * pass `style` themselves.
 */
import type { ComponentProps } from 'react';
import { Meter } from '../kit/Meter';
import type { Tint } from '../kit/tints';

interface GrowthMeterProps extends Omit<ComponentProps<typeof Meter>, 'style'> {
  tint?: Tint;
}

export const GrowthMeter = ({ tint, className = '', ...rest }: GrowthMeterProps) => (
  <Meter className={`growth-meter ${className}`} style={tint} {...rest} />
);
