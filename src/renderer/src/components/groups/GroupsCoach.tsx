import { PageCoach } from '../kit/PageCoach';
import type { TourStep } from '../kit/SpotlightTour';

const STEPS: readonly TourStep[] = [
  { selector: '[data-tour="social-groups"]', title: 'groupsCoach.s1.title', body: 'groupsCoach.s1.body' },
  { selector: '[data-tour="joincreate"]', title: 'groupsCoach.s2.title', body: 'groupsCoach.s2.body' },
];

export const GroupsCoach = () => <PageCoach flag="groupsTourSeen" steps={STEPS} />;
