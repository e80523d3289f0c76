import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';

/** Gives the panel a page that `cover(true)` lays over it and `cover(false)` takes away again. */
export function coverWith(content: ReactNode): void {
  const page = document.createElement('div');
  page.className = 'fixed inset-0 z-50 flex flex-wrap content-start gap-1 bg-canvas p-2';
  const root = createRoot(page);
  Object.assign(window, {
    cover(shown: boolean) {
      document.getElementById('root')?.toggleAttribute('inert', shown);
      root.render(shown && content);
      if (shown) document.body.append(page);
      else page.remove();
    },
  });
}
