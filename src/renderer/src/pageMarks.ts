import { useSyncExternalStore } from 'react';
import { listeners } from '../../lib/listeners';

/** The marks on the page's root for its styles. Code that draws or moves what no style can follows them too. */
export type PageMark = 'data-theme' | 'data-unseen' | 'data-alone';

const changed = listeners();
let watching = false;

export function onPageMark(listener: () => void): () => void {
  if (!watching) {
    const attributeFilter: PageMark[] = ['data-theme', 'data-unseen', 'data-alone'];
    new MutationObserver(changed.call).observe(document.documentElement, { attributeFilter });
    watching = true;
  }
  return changed.add(listener);
}

export const usePageMark = (mark: PageMark): boolean =>
  useSyncExternalStore(onPageMark, () => document.documentElement.hasAttribute(mark));

const followStillness = (listener: () => void): (() => void) => {
  const query = matchMedia('(prefers-reduced-motion: reduce)');
  query.addEventListener('change', listener);
  return () => query.removeEventListener('change', listener);
};

/** The system's wish that nothing moves, as it is now. */
export const useReducedMotion = (): boolean =>
  useSyncExternalStore(followStillness, () => matchMedia('(prefers-reduced-motion: reduce)').matches);
