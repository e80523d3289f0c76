import { useTovrin } from '../../store/index';
import { SpotlightCoach } from './SpotlightCoach';
import type { TourStep } from './SpotlightTour';

interface PageCoachProps {
  /** Where it is kept that the user has seen it. */
  flag: `${'templates' | 'history' | 'tags' | 'projects' | 'growth' | 'sky' | 'timeOff' | 'groups' | 'groupDetail'}TourSeen`;
  steps: readonly TourStep[];
}

/** Leads through a page on the first visit. */
export function PageCoach({ flag, steps }: PageCoachProps) {
  const seen = useTovrin((state) => state[flag]);
  const setSeen = (seen: boolean) => useTovrin.getState().setPreferences({ [flag]: seen });
  return <SpotlightCoach seen={seen} setSeen={setSeen} steps={steps} />;
}
