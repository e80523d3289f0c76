import { createContext } from 'react';

/** How a full page moves. The panel decides it; the page's own box carries it out. */
export interface PageAnim {
  anim?: 'animate-page-open' | 'animate-page-close';
  /** A newer page lies over it. */
  below: boolean;
  fade: boolean;
}

export const PageAnimContext = createContext<PageAnim>({ anim: 'animate-page-open', below: false, fade: false });
