/*
 * Lists the parts of the page that this group has, in the order of the tour, and turns each into a
 * step for PageCoach.
 */
import { PERIODS } from '../../../store/others/group';
import { PageCoach } from '../../kit/PageCoach';
import { useOpenGroup } from './openGroup';

/**
 * Each name also ends a text key and, but for the sessions, is the data-grouptour value on the
 * page, so they change together.
 */
type Stop = 'visibility' | 'goals' | 'commitment' | 'tabs' | 'sessions' | 'members' | 'invite';

/** Shows a user who is in a group for the first time what there is in it. */
export function GroupDetailCoach() {
  const { group, goals } = useOpenGroup().detail;
  // One period with a goal above 0 minutes is enough.
  const hasGoals = PERIODS.some((period) => goals[period].goalMinutes > 0);
  const stops: readonly (Stop | false)[] = [
    'visibility',
    hasGoals && 'goals',
    'commitment',
    'tabs',
    'sessions',
    'members',
    group.canInvite && 'invite',
  ];
  // The sessions stop points at a single tab button, which carries data-tour instead.
  return (
    <PageCoach
      flag="groupDetailTourSeen"
      steps={stops
        .filter((stop) => stop !== false)
        .map((stop) => ({
          selector: stop === 'sessions' ? '[data-tour="group-sessions"]' : `[data-grouptour="${stop}"]`,
          title: `groupDetailCoach.${stop}.title`,
          body: `groupDetailCoach.${stop}.body`,
        }))}
    />
  );
}
