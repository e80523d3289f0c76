/*
 * Runs the spotlight tour over the panel. While it is mounted, tourActive is set in the store;
 * only finishing it saves tourSeen, so leaving early clears the first and does not touch the
 * second.
 */
import { useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { SpotlightTour, type TourStep } from '../kit/SpotlightTour';

/**
 * Finds an element by its data-tour mark. The header builds `tab-today` and its like from the
 * tab's key, so renaming a key or a mark here means changing both ends.
 */
const on = (mark: string) => `[data-tour="${mark}"]`;

const STEPS: readonly TourStep[] = [
  { selector: on('tab-focus'), title: 'tour.focusTitle', body: 'tour.focusBody' },
  { selector: on('focusControls'), title: 'tour.focusControlsTitle', body: 'tour.focusControlsBody' },
  { selector: on('logBreak'), title: 'tour.logBreakTitle', body: 'tour.logBreakBody' },
  { selector: on('tab-today'), title: 'tour.todayTitle', body: 'tour.todayBody' },
  { selector: on('tab-tomorrow'), title: 'tour.tomorrowTitle', body: 'tour.tomorrowBody' },
  { selector: on('growth'), title: 'tour.growthTitle', body: 'tour.growthBody' },
  { selector: on('popout'), title: 'tour.popoutTitle', body: 'tour.popoutBody' },
  { selector: on('settings'), title: 'tour.settingsTitle', body: 'tour.settingsBody' },
];

/** Leads a newcomer around the panel, once. One that is cut off begins again. */
export function PanelTour() {
  useEffect(() => {
    const { setState } = useTovrin;
    setState({ tourActive: true });
    return () => setState({ tourActive: false });
  }, []);
  return <SpotlightTour steps={STEPS} onDone={() => useTovrin.getState().setPreferences({ tourSeen: true })} stays />;
}
