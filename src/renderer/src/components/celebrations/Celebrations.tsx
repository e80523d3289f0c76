import { Fragment } from 'react';
import { useUserKey } from '../../store/reading';
import { StreakClimb } from './climb/StreakClimb';
import { EarnedDrawer } from './Earned';
import { useLevelArtAhead } from './levelArt';

/** Listens for what the core has to celebrate. With another user it begins anew: nothing of the one before shows. */
export function Celebrations() {
  const user = useUserKey();
  useLevelArtAhead();
  return (
    <Fragment key={user}>
      <EarnedDrawer />
      <StreakClimb />
    </Fragment>
  );
}
