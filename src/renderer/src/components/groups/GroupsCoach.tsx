import { PageCoach } from '../kit/PageCoach';

/** Shows where groups are, and how one gets into one: on the page itself while there is none, else by its button. */
export const GroupsCoach = ({ hasNone }: { hasNone: boolean }) => (
  <PageCoach
    flag="groupsTourSeen"
    steps={[
      { selector: '[data-tour="social-groups"]', title: 'groupsCoach.s1.title', body: 'groupsCoach.s1.body' },
      {
        selector: `[data-tour="${hasNone ? 'joincreate' : 'social-add-group'}"]`,
        title: 'groupsCoach.s2.title',
        body: 'groupsCoach.s2.body',
      },
    ]}
  />
);
