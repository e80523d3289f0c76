import type { ReactNode } from 'react';
import { Meter } from '../kit/Meter';

interface MeasureProps {
  label: string;
  /** How much there is of how much. */
  children: ReactNode;
  /** 0 to 1. */
  fill: number;
  /** The goal is reached. */
  kept?: boolean;
}

/** How far something is, in words and as a thin bar. */
export const Measure = ({ label, children, fill, kept = false }: MeasureProps) => (
  <div className={`measure ${kept ? 'is-kept' : ''}`}>
    <span>{label}</span>
    <span>{children}</span>
    <Meter label={label} fill={fill} />
  </div>
);
