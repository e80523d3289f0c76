import { useEffect, useState } from 'react';
import type { PetLook } from '../../../../../shared/pet/look';
import type { Id } from '../../../../../shared/read';
import { coop } from '../../../store/others/coop';
import { refusalKey, refusalText } from '../../../store/others/coopRefusal';
import type { CoopState } from '../../../store/others/coopState';
import { tWindow, useCoopWindowHours } from '../../../store/others/coopWindow';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import { useMask } from '../../kit/mask';
import { PrivateLine } from '../../kit/Private';
import { useToast } from '../../kit/toasts';
import { useBusy } from '../../kit/useBusy';
import { FriendDialogShell } from '../../social/friends/FriendDialogShell';
import { duoPicture } from './duo';
import { duoInviteLanded, mayHaveLanded, settleCreate } from './landed';
import { msOf, waitLabel } from './times';

interface DuoSkyInviteDialogProps {
  friendshipId: Id;
  /** Where it is not known, a request without an answer counts as not sent. */
  userId?: Id;
  name: string;
  pet?: PetLook;
  /** Only for a friend who is known to be away is the user asked once more. */
  online?: boolean;
  onClose: () => void;
  /** A request went out, or was taken back. */
  onSent?: () => void;
}

/** Asks one friend to fill a sky together, or takes back what the user has asked before. */
export function DuoSkyInviteDialog(props: DuoSkyInviteDialogProps) {
  const { friendshipId, userId, name, pet, online, onClose, onSent } = props;
  const t = useT();
  const mask = useMask();
  const toast = useToast();
  const hours = useCoopWindowHours();
  const state = coop.use(({ value }) => value);
  const { outgoing: pending, live } = duoPicture(state);
  const { busy, error: refused, run: start } = useBusy();
  const [confirming, setConfirming] = useState(false);
  useEffect(() => void coop.refresh(), []);

  const run = (operation: () => Promise<unknown>, done: () => void, landed?: (state: CoopState) => boolean) =>
    start(
      () =>
        operation().catch(async (error: unknown) => {
          if (landed && mayHaveLanded(error) && (await settleCreate(coop.read, landed))) return;
          // The sky that is in the way may not be known yet.
          if (refusalKey(error) === 'coop.refusal.live' && !live) await coop.refresh();
          throw error;
        }),
      done,
    );
  const send = (close: () => void) =>
    run(
      () => window.api.coop.requestDuo(friendshipId),
      () => {
        toast(t('coop.asked', { name: mask(name) }), 'success');
        onSent?.();
        close();
      },
      userId === undefined ? undefined : duoInviteLanded(userId),
    );
  const takeBack = (id: number) =>
    run(
      () => window.api.coop.withdraw(id),
      () => {
        onSent?.();
        void coop.refresh();
      },
    );

  const left = msOf(pending?.expiresAt) - Date.now();
  return (
    <FriendDialogShell name={name} pet={pet} onClose={onClose} wide>
      {(close) => (
        <>
          <h3>
            <Icon name="coop_sky" size={18} />
            {t('coop.askForSky')}
          </h3>
          <p>{tWindow(t, 'coop.duoInvite.body', hours)}</p>
          <p className="muted">{tWindow(t, 'coop.duoInvite.rules', hours)}</p>
          {refused !== undefined && (
            <p className="text-warning" role="alert">
              <PrivateLine
                render={(p) => refusalText(t, refused, { them: p(name), partner: p(live?.partnerName) }, hours)}
              />
            </p>
          )}
          {pending && (
            <div className="friend-pending" role="status">
              <p>{t(pending.partnerId === userId ? 'coop.waitingOnThem' : 'coop.refusal.pending')}</p>
              {!Number.isNaN(left) && (
                <small className="num">
                  {t('coop.duoInvite.lapsesIn', {
                    n: t('unit.mShort', { n: Math.max(0, Math.round(left / 60_000)) }),
                  })}
                </small>
              )}
            </div>
          )}
          <footer>
            <Button look="bare" disabled={busy} onClick={close}>
              {t('common.cancel')}
            </Button>
            {pending ? (
              <Button look="main" busy={busy} onClick={() => takeBack(pending.id)}>
                {t('coop.withdraw')}
              </Button>
            ) : (
              <Button
                look="main"
                busy={busy}
                onClick={() => (online === false ? setConfirming(true) : void send(close))}
              >
                {t('coop.duoInvite.ask', { name: mask(name) })}
              </Button>
            )}
          </footer>
          {confirming && (
            <AskAway
              {...{ name, pet, busy }}
              minutes={state?.requestTtlMinutes}
              onClose={() => setConfirming(false)}
              onSend={() => void send(close)}
            />
          )}
        </>
      )}
    </FriendDialogShell>
  );
}

interface AskAwayProps extends Pick<DuoSkyInviteDialogProps, 'name' | 'pet' | 'onClose'> {
  busy: boolean;
  /** How long a request lives. */
  minutes?: number;
  onSend: () => void;
}

/** A friend who is away may not see the request in time. */
function AskAway({ name, pet, busy, minutes, onClose, onSend }: AskAwayProps) {
  const t = useT();
  const time = minutes !== undefined && minutes > 0 && waitLabel(t, minutes * 60);
  return (
    <FriendDialogShell name={name} pet={pet} onClose={onClose} wide>
      {(close) => (
        <>
          <h3>
            <PrivateLine render={(p) => t('coop.duoInvite.offlineTitle', { name: p(name) })} />
          </h3>
          <p>{time ? t('coop.duoInvite.offlineBody', { time }) : t('coop.duoInvite.offlineBodyNoTime')}</p>
          <footer>
            <Button look="bare" disabled={busy} onClick={close}>
              {t('common.cancel')}
            </Button>
            <Button
              look="main"
              busy={busy}
              onClick={() => {
                close();
                onSend();
              }}
            >
              {t('coop.duoInvite.sendAnyway')}
            </Button>
          </footer>
        </>
      )}
    </FriendDialogShell>
  );
}
