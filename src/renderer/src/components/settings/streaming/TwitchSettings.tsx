/*
 * Asks the core for the Twitch status at intervals and draws one of three things from it: a
 * request to sign in, the linked channel, or the controls for linking one. Connecting and
 * disconnecting go through `change`, which marks the card busy, while the switches are shown at
 * once and corrected by the answer. The user is the key of `Channel`, so the status of one account
 * is not carried over to the next.
 */
import { own } from '../../../../../shared/read';
import type { TwitchStatus } from '../../../../../shared/stream';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Remark } from '../../kit/Remark';
import { SettingsGroup } from '../../kit/SettingsGroup';
import { useKeptFocus } from '../../kit/useKeptFocus';
import { whoIsHere } from '../whoIsHere';
import { LinkedChannel } from './LinkedChannel';
import { useCoreState } from './useCoreState';

/** The user's Twitch channel: whether it is linked, and what happens there. */
export function TwitchSettings() {
  const t = useT();
  const user = useTovrin(whoIsHere);
  return (
    <SettingsGroup title={t('twitch.title')} subtitle={t('twitch.body')}>
      <Channel key={user} />
    </SettingsGroup>
  );
}

/**
 * Stands outside the component because `useCoreState` restarts its timer and its first question
 * whenever this function is a different one.
 */
const ask = (isFirst: boolean) => window.api.twitch.status(isFirst);

function Channel() {
  const t = useT();
  // `busy` stays true until connecting is answered. Cancel therefore neither looks at `busy` nor
  // goes through `change`: it has to work during that very wait.
  const { state: status, show, busy, change, settled } = useCoreState(ask);
  const kept = useKeptFocus(status && `${status.linked} ${status.connecting}`);
  // Until the service has answered, nobody knows whether it offers this.
  if (!status || (status.signedIn && !status.ready && !settled)) return null;
  if (!status.signedIn) return <p className="card-note">{t('twitch.signIn')}</p>;
  const error = <LinkError error={status.error} />;
  return (
    <div {...kept}>
      {status.linked ? (
        <LinkedChannel
          status={status}
          busy={busy}
          error={error}
          onDisconnect={() => change(() => window.api.twitch.disconnect())}
          onSwitch={(key, on) => {
            // The switch moves before the core has answered. The answer then replaces the whole
            // status, so a switch that was refused moves back; if the request fails, the next
            // regular question puts it right.
            show({ ...status, switches: { ...status.switches, [key]: on } });
            window.api.twitch.setSwitch(key, on).then(show, () => undefined);
          }}
        />
      ) : (
        <div className="stream-part">
          <div className="stream-line">
            <p role="status">
              <WhyNotLinked {...status} />
            </p>
            {status.connecting ? (
              <Button data-next onClick={() => window.api.twitch.cancelConnect()}>
                {t('twitch.cancel')}
              </Button>
            ) : (
              <Button
                data-next
                busy={busy}
                disabled={!status.ready}
                onClick={() => change(() => window.api.twitch.connect())}
              >
                {t('twitch.connect')}
              </Button>
            )}
          </div>
          {error}
        </div>
      )}
    </div>
  );
}

function WhyNotLinked({ connecting, broken, ready }: TwitchStatus) {
  const t = useT();
  // The order decides when several hold: an attempt under way hides an old broken link, and that
  // in turn hides that the service is not ready.
  if (connecting) return t('twitch.connecting');
  if (broken) return t('twitch.broken');
  return ready ? null : t('twitch.notReady');
}

const ERRORS = {
  denied: 'twitch.err.denied',
  scopes_missing: 'twitch.err.scopes',
  already_linked: 'twitch.err.alreadyLinked',
  timeout: 'twitch.err.timeout',
  not_ready: 'twitch.notReady',
  disconnect_failed: 'error.network',
} as const;

/** Of what has no words of its own there is only to say that it went wrong. */
function LinkError({ error }: Pick<TwitchStatus, 'error'>) {
  const t = useT();
  if (!error) return null;
  // A code without an entry in the table gets the generic text, so a new one from the service
  // still shows something.
  const key = own<(typeof ERRORS)[keyof typeof ERRORS]>(ERRORS, error) ?? 'twitch.err.generic';
  return <Remark tone="wrong">{t(key)}</Remark>;
}
