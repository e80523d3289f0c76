import type { Style } from './pace';

interface MovingProps {
  className?: string;
  style: Style;
  /**
   * What is blurred or cut off stands inside: it is painted once, and moved as a picture. On what moves itself, the browser
   * would do it anew each time.
   */
  paint?: Style;
}

/** One thing that moves in a scene. */
export const Moving = ({ className = '', style, paint }: MovingProps) => (
  <i className={`bg-motion ${className}`} style={style}>
    {paint && <i className="inset-0" style={paint} />}
  </i>
);
