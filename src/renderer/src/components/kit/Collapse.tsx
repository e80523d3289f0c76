import type { CSSProperties, ReactNode } from 'react';

interface CollapseProps {
  open: boolean;
  durationMs?: number;
  className?: string;
  children: ReactNode;
}

/** Folds its content open and shut. Folded it stays on the page and keeps its state, but nothing in it can be reached. */
export function Collapse({ open, durationMs = 220, className = '', children }: CollapseProps) {
  return (
    <div
      className={`collapse-box ${open ? 'is-open' : ''} ${className}`}
      style={{ '--time': `${durationMs}ms` } as CSSProperties}
      inert={!open}
    >
      <div>{children}</div>
    </div>
  );
}
