import { othersPetLook, readPetLook } from '../../../../shared/pet/look';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { useMask } from '../kit/mask';
import { PrivateLine } from '../kit/Private';
import { useBusy } from '../kit/useBusy';
import { PetAvatar } from '../pet/PetAvatar';
import { InviteShell } from '../social/cofocus/InviteShell';
import { leaveStranger, sitDown } from './actions';
import { StrangerLamp } from './Lamp';
import './strangers.css';

const PET = 80;

/** Somebody was found: the user decides whether to sit down beside them. */
export function StrangerMatchDialog() {
  const matched = useTovrin((state) => state.strangerPhase === 'matched');
  return matched && <Match />;
}

function Match() {
  const t = useT();
  const mask = useMask();
  const partner = useTovrin((state) => state.strangerPartner);
  const isIn = useTovrin((state) => state.strangerPartnerJoined);
  const { busy, run } = useBusy();
  const name = partner?.name ?? '';
  const pet = partner ? (
    <PetAvatar pet={othersPetLook(readPetLook(partner.look))} name={name} size={PET} />
  ) : (
    <span className="stranger-unknown" />
  );
  return (
    <InviteShell
      label={t('stranger.match.title', { name: mask(name) })}
      picture={
        <div className="card-sky stranger-meadow">
          <span className="card-ground" />
          <StrangerLamp />
          {pet}
        </div>
      }
      face={pet}
    >
      <h2>
        <PrivateLine render={(p) => t('stranger.match.title', { name: p(name) })} />
      </h2>
      <p>{t(isIn ? 'stranger.match.theyJoined' : 'stranger.match.body')}</p>
      <footer>
        <Button look="bare" disabled={busy} onClick={() => run(leaveStranger)}>
          {t('stranger.match.decline')}
        </Button>
        <Button look="main" disabled={busy} onClick={() => run(sitDown)}>
          {t('stranger.match.join')}
        </Button>
      </footer>
    </InviteShell>
  );
}
