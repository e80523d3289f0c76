import { lazy } from 'react';
import { FocusView } from '../focus/FocusView';
import type { Screens } from './ways';

/**
 * The screens of the panel, one line for each. The tabs and whatever leads to a page offer only what stands here. All but
 * the first tab load on demand.
 */
export const SCREENS: Screens = {
  tabs: {
    focus: FocusView,
    today: lazy(async () => ({ default: (await import('../today/TodayView')).TodayView })),
    tomorrow: lazy(async () => ({ default: (await import('../today/TodayView')).TomorrowView })),
  },
  pages: {
    history: lazy(async () => ({ default: (await import('../history/HistoryView')).HistoryView })),
  },
};
