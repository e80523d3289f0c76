import type { ReactNode } from 'react';

interface SettingsGroupProps {
  title?: string;
  subtitle?: string;
  /** Stands at the end of the header: a badge, a switch. */
  meta?: ReactNode;
  children: ReactNode;
}

/** A card that groups rows. */
export function SettingsGroup({ title, subtitle, meta, children }: SettingsGroupProps) {
  return (
    <section className="card">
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
