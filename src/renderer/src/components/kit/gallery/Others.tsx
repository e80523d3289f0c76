/*
 * Shows what belongs to other people: the skies of groups, the sky on a profile, and the profile
 * dialog itself. The first section is fixed and picks its cases by id. The second makes a button
 * for each sample in PROFILES and opens the dialog for the one pressed.
 */
import { useState } from 'react';
import { PROFILES } from '../../../testing/others';
import { GroupSkyPanel } from '../../sky/shared/GroupSkyPanel';
import { ProfileSkyTab } from '../../sky/shared/ProfileSkyTab';
import { ProfileDialog } from '../../social/profile/ProfileDialog';
import { Button } from '../Button';
import { Part, say } from './parts';

/**
 * The place in the list decides the id, from 1 to 5, and also who owns the group: the first and
 * the fourth, ids 1 and 4. Moving an entry therefore changes its case, not just its place.
 */
const GROUPS = [
  'Biology',
  'One that the user has left',
  'One that runs since before',
  'A quiet one',
  'Somebody else’s',
];

export const Others = () => (
  <Part title="Skies of others" about="A group's own sky in all that can become of it, and the skies on a profile.">
    <div className="flex flex-col gap-8">
      {GROUPS.map((name, nth) => (
        <GroupSkyPanel
          key={name}
          group={{ id: nth + 1, name: say(name), isOwner: nth === 0 || nth === 3 }}
          onOpenSessions={() => {}}
        />
      ))}
      <ProfileSkyTab userId={2} name={say('Noa')} />
    </div>
  </Part>
);

export function Profiles() {
  // Holds a key of PROFILES, which is also the userId of the dialog. Undefined means closed, and
  // the dialog is unmounted then.
  const [shown, show] = useState<string>();
  return (
    <Part title="Profiles" about="Somebody, by how the user stands to them, and as far as they show themselves.">
      <div className="line">
        {Object.keys(PROFILES).map((who) => (
          <Button key={who} size="sm" onClick={() => show(who)}>
            {say(who)}
          </Button>
        ))}
      </div>
      {shown && <ProfileDialog userId={shown} onClose={() => show(undefined)} />}
    </Part>
  );
}
