import type { ReactNode } from 'react';

/** The styles that move the pet and the thing in its hand together. */
export interface MotionStyle {
  name: string;
  css: string;
}

interface IdlePetMotionProps {
  motion?: MotionStyle | null;
  className?: string;
  children: ReactNode;
}

/** Around the drawing of a pet. The styles of the motion hold within this element alone. */
export const IdlePetMotion = ({ motion, className = '', children }: IdlePetMotionProps) => (
  <div className={`idle-petwrap ${motion?.name ?? ''} ${className}`}>
    {motion && <style>{motion.css}</style>}
    {children}
  </div>
);
