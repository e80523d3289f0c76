import type { ReactNode } from 'react';

interface SettingsGroupProps {
  /** Fills the top of the card, above the header. */
  picture?: ReactNode;
  title?: string;
  subtitle?: string;
  /** Stands at the end of the header: a badge, a switch. */
  meta?: ReactNode;
  children: ReactNode;
}

/** A card that groups rows. */
export function SettingsGroup({ picture, title, subtitle, meta, children }: SettingsGroupProps) {
  return (
    <section className="card">
      {picture}
      {(title || subtitle || meta) && (
        <header>
          <div>
            {title && <h3>{title}</h3>}
            {subtitle && <p>{subtitle}</p>}
          </div>
          {meta}
        </header>
      )}
      {children}
    </section>
  );
}
