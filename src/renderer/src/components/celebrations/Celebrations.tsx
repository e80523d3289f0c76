import { Fragment, useSyncExternalStore } from 'react';
import { onScopeChange, scopeChanges } from '../../sync/scope';
import { StreakClimb } from './climb/StreakClimb';
import { EarnedDrawer } from './Earned';
import { useLevelArtAhead } from './levelArt';

/** Listens for what the core has to celebrate. With another user it begins anew: nothing of the one before shows. */
export function Celebrations() {
  const user = useSyncExternalStore(onScopeChange, scopeChanges);
  useLevelArtAhead();
  return (
    <Fragment key={user}>
      <EarnedDrawer />
      <StreakClimb />
    </Fragment>
  );
}
