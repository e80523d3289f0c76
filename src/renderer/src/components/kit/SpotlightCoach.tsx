import { useEffect, useState } from 'react';
import { SpotlightTour, type TourStep } from './SpotlightTour';

interface SpotlightCoachProps {
  seen: boolean;
  setSeen: (seen: boolean) => void;
  steps: readonly TourStep[];
}

/** Leads through a page on the first visit. */
export const SpotlightCoach = ({ seen, ...tour }: SpotlightCoachProps) =>
  seen || tour.steps.length === 0 ? null : <PageTour {...tour} />;

function PageTour({ steps, setSeen }: Omit<SpotlightCoachProps, 'seen'>) {
  const arrived = useArrived(steps[0]?.selector ?? '');
  return arrived && <SpotlightTour steps={steps} onDone={() => setSeen(true)} scrolls />;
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
