/*
 * Lists the devices on which the account is signed in and lets the user sign the others out. The
 * outer component picks between a prompt to sign in and the list, which loads when it is mounted.
 * The list's state has one owner, and the list, its error view and the question all report back to
 * it through callbacks. After a sign-out the devices are fetched again instead of being edited in
 * place, so what is shown comes from the service.
 */
import { useEffect, useId, useState } from 'react';
import { accountIdentity, type Device, type DeviceList } from '../../../../shared/account';
import { writeInstant } from '../../../../shared/locale';
import { own } from '../../../../shared/read';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { useMask } from '../kit/mask';
import { Private } from '../kit/Private';
import { Question } from '../kit/Question';
import { SettingsGroup } from '../kit/SettingsGroup';
import { SkeletonRows } from '../kit/Skeleton';
import { useKeptFocus } from '../kit/useKeptFocus';

interface DevicesSettingsProps {
  onGoToAccount: () => void;
}

/** Where the account is signed in, and a way to end that. */
export function DevicesSettings({ onGoToAccount }: DevicesSettingsProps) {
  const t = useT();
  // False or empty without a signed-in account. The fallback word keeps an account with neither
  // usable email nor id from looking signed out. The value is also the key below, so another user
  // gets a fresh component.
  const user = useTovrin(
    ({ account }) => account?.signedIn && (accountIdentity(account.email, account.id) || 'somebody'),
  );
  return (
    <SettingsGroup title={t('devices.title')}>
      {user ? (
        // Nothing stays of the devices of the user before.
        <Devices key={user} />
      ) : (
        <div className="device-line">
          <p>{t('devices.signedOut')}</p>
          <Button size="sm" onClick={() => onGoToAccount()}>
            {t('devices.goToAccount')}
          </Button>
        </div>
      )}
    </SettingsGroup>
  );
}

/**
 * A rejected call becomes an ordinary failed result, so the callers can go without a catch of
 * their own.
 */
const fetchDevices = (): Promise<DeviceList> =>
  window.api.account.devices().catch(() => ({ ok: false, reason: 'failed' }));

function Devices() {
  // Null means that the answer is still awaited, which shows the placeholder rows. A failure is
  // kept as a list too, with its reason.
  const [list, setList] = useState<DeviceList | null>(null);
  const kept = useKeptFocus(list);
  useEffect(() => {
    fetchDevices().then(setList);
  }, []);
  const retry = () => {
    // Brings the placeholder rows back at once and removes the error with its button, so a second
    // click cannot start another fetch.
    setList(null);
    fetchDevices().then(setList);
  };
  return (
    <div {...kept}>
      <div className="outline-none" tabIndex={-1} data-next>
        {!list && <SkeletonRows count={2} height={56} className="px-2 py-1" />}
        {list?.ok && <List devices={list.devices} onList={setList} />}
        {list?.ok === false && <NoList reason={list.reason} onRetry={retry} />}
      </div>
    </div>
  );
}

type Reason = Extract<DeviceList, { ok: false }>['reason'];

/** Where asking again would change nothing, nothing offers to. */
const LASTING = { unavailable: 'devices.error.unavailable', 'signed-out': 'devices.signedOut' } as const;

function NoList({ reason, onRetry }: { reason: Reason; onRetry: () => void }) {
  const t = useT();
  // Undefined for a reason that is not in the table. So "failed" gets the general text and a retry
  // button, while "signed-out" gets its own text and no button.
  const lasting = own(LASTING, reason);
  return (
    <div className="device-line" role="alert">
      <p>{t(lasting ?? 'devices.error.load')}</p>
      {!lasting && (
        <Button size="sm" onClick={onRetry}>
          {t('devices.retry')}
        </Button>
      )}
    </div>
  );
}

interface ListProps {
  devices: readonly Device[];
  /** Gets the devices as they are now. */
  onList: (list: DeviceList) => void;
}

function List({ devices, onList }: ListProps) {
  const t = useT();
  // The device that the question is about. It is kept here and not in the row, so one question at
  // most is open, and it stays if a new list no longer has that row.
  const [chosen, setChosen] = useState<Device | null>(null);
  if (devices.length === 0) return <p className="device-line">{t('devices.empty')}</p>;
  return (
    <>
      <ul>
        {devices.map((device) => (
          <DeviceRow key={device.id} device={device} onSignOut={() => setChosen(device)} />
        ))}
      </ul>
      {devices.some(({ current }) => !current) && (
        <p className="px-2 pt-2 pb-1 text-muted text-xs">{t('devices.dontRecognise')}</p>
      )}
      {chosen && <SignOutQuestion device={chosen} onList={onList} onClose={() => setChosen(null)} />}
    </>
  );
}

function DeviceRow({ device, onSignOut }: { device: Device; onSignOut: () => void }) {
  const t = useT();
  // Links the sign-out button to the device's name, since the buttons of several rows read the
  // same.
  const id = useId();
  const lang = useTovrin((state) => state.lang);
  const when = writeTime(device.lastUsedAt, lang);
  // Either half of the small line may be missing, and the dot between them is drawn when both are
  // there.
  const platform = device.platform && t(`devices.platform.${device.platform}`);
  return (
    <li className={`device ${device.current ? 'is-here' : ''}`}>
      <span className="device-disc">
        <Icon name="desktop_app" size={18} />
      </span>
      <div className="row-text">
        <p className="flex items-center gap-2 font-medium" id={id}>
          <Private value={device.name || t('devices.unnamed')} className="cut" />
          {device.current && <span className="chip is-accent">{t('devices.thisDevice')}</span>}
        </p>
        <small className="num">
          {platform}
          {platform && when && ' · '}
          {when && <span className="inline-block">{t('devices.lastUsed', { when })}</span>}
        </small>
      </div>
      {!device.current && (
        <Button size="sm" aria-describedby={id} onClick={onSignOut}>
          {t('devices.signOut')}
        </Button>
      )}
    </li>
  );
}

function writeTime(iso: string | null, lang: string): string | undefined {
  // A missing time must become an invalid date: passing null to Date would give the start of 1970.
  // Text that is no date ends the same way, and the row then shows no time.
  const at = new Date(iso ?? Number.NaN);
  if (Number.isNaN(at.getTime())) return undefined;
  return writeInstant(at, lang, { dateStyle: 'medium', timeStyle: 'short' });
}

interface SignOutQuestionProps extends Pick<ListProps, 'onList'> {
  device: Device;
  onClose: () => void;
}

/**
 * Asks before signing a device out, and stays open with an error if that did not work. The result
 * of signOut tells the question whether it is done.
 */
function SignOutQuestion({ device, onList, onClose }: SignOutQuestionProps) {
  const t = useT();
  const mask = useMask();
  const [failed, setFailed] = useState(false);

  const signOut = async (): Promise<boolean> => {
    setFailed(false);
    const result = await window.api.account.signOutDevice(device.id).catch(() => null);
    // A refusal because the device is the current one also ends the question. The fresh list then
    // shows that device as this one, without a button.
    if (result?.ok || result?.reason === 'current') {
      // Not waited for, so the question can close at once. A failed fetch may replace the list
      // here, as nothing is left to ask.
      void fetchDevices().then(onList);
      return true;
    }
    // The answer may have been lost, and not the request. A device that signs in again at once has another id.
    const list = await fetchDevices();
    // A failed fetch is not passed on, because it would replace the list and take this question
    // and its error message away.
    if (list.ok) onList(list);
    // Counts as gone if the list arrived and has neither this id nor another device of the same
    // name, apart from the current one. If "Laptop" with id 7 is missing but another "Laptop" with
    // id 9 is listed, it is treated as still signed in. Without a list nothing is known, so that
    // counts as a failure.
    const isGone =
      list.ok && !list.devices.some(({ id, name, current }) => id === device.id || (!current && name === device.name));
    setFailed(!isGone);
    return isGone;
  };
  return (
    <Question
      title={t('devices.confirm.title', { name: mask(device.name || t('devices.unnamed')) })}
      yes={t('devices.confirm.cta')}
      working={t('devices.signingOut')}
      no={t('common.cancel')}
      error={failed && t('devices.error.signOut')}
      holds
      onYes={signOut}
      onClose={onClose}
    >
      {t('devices.confirm.body')}
    </Question>
  );
}
