import { useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import { SpotlightTour, type TourStep } from './SpotlightTour';

interface PageCoachProps {
  /** Where it is kept that the user has seen it. */
  flag: `${'templates' | 'history' | 'tags' | 'projects' | 'growth' | 'sky' | 'timeOff' | 'groups' | 'groupDetail'}TourSeen`;
  steps: readonly TourStep[];
}

/** Leads through a page on the first visit. */
export const PageCoach = ({ flag, steps }: PageCoachProps) =>
  useTovrin((state) => state[flag]) || steps.length === 0 ? null : <PageTour flag={flag} steps={steps} />;

function PageTour({ flag, steps }: PageCoachProps) {
  const arrived = useArrived(steps[0]?.selector ?? '');
  const done = () => useTovrin.getState().setPreferences({ [flag]: true });
  return arrived && <SpotlightTour steps={steps} onDone={done} scrolls />;
}

/** However long it takes a page to slide in. */
const PATIENCE_MS = 300;

/** Whether the page with this element has come to rest. */
function useArrived(selector: string): boolean {
  const [arrived, setArrived] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it arrives once.
  useEffect(() => {
    const page = document.querySelector(selector)?.closest('.page');
    const slides = page?.getAnimations().map(({ finished }) => finished) ?? [];
    const arrive = () => setArrived(true);
    const patience = setTimeout(arrive, PATIENCE_MS);
    Promise.allSettled(slides).then(arrive);
    return () => clearTimeout(patience);
  }, []);
  return arrived;
}
