import type { Style } from './pace';

interface MovingProps {
  className?: string;
  style: Style;
  /**
   * A blurred or cut part stands inside: it is painted once, and moved as a picture. On the moving element itself, the
   * browser would paint it anew each time.
   */
  paint?: Style;
}

/** One thing that moves in a scene. */
export const Moving = ({ className = '', style, paint }: MovingProps) => (
  <i className={`bg-motion ${className}`} style={style}>
    {paint && <i className="inset-0" style={paint} />}
  </i>
);
