import { useEffect, useState } from 'react';
import type { UpdateStatus } from '../../../../bridge/updater';
import { writePercent } from '../../../../shared/locale';
import { useTovrin } from '../../store/index';
import { keep, readKept } from '../../store/kept';
import { minimalistAllows } from '../../store/preferences';
import { useT } from '../../useT';
import { useUpdateStatus } from '../global/clientCompat';
import { useOutdated } from '../global/useOutdated';
import { Banner } from '../kit/Banner';
import { useToast } from '../kit/toasts';
import { useBannerSlot } from './bannerSlot';

/** The update that the user has put off. */
const DISMISSED_VERSION = 'tovrin.updateBanner.dismissedVersion';

/** That there is a new version; before that, that this one will stop working. */
export function UpdateBanner() {
  const t = useT();
  const status = useUpdateStatus();
  const outdated = useOutdated(status?.state === 'downloaded');
  const update = useUpdate(status);
  useFailedInstall();
  const granted = useBannerSlot('update', Boolean(outdated || update));
  if (!granted) return null;
  if (outdated) {
    const { text, note, action, later } = outdated;
    return (
      <Banner tone="update" action={action} onDismiss={later} dismissLabel={t('updateBanner.later')}>
        {text} {note}
      </Banner>
    );
  }
  return (
    update && (
      <Banner tone="update" action={update.action} onDismiss={update.later} dismissLabel={t('updateBanner.later')}>
        {update.text}
      </Banner>
    )
  );
}

/** Tells the user who waits for the restart, wherever they asked for it, that there is none. */
function useFailedInstall() {
  const toast = useToast();
  useEffect(
    () =>
      // The next check may begin before a state of the page would have been seen.
      window.api.updater.onStatus(({ state, lastResult }) => {
        if (state !== 'error' || lastResult !== 'not-installed') return;
        toast(useTovrin.getState().t('update.notInstalled'), 'error');
      }),
    [toast],
  );
}

function useUpdate(status: UpdateStatus | null) {
  const t = useT();
  const focusing = useTovrin((state) => state.timer?.kind === 'focus');
  const allowed = useTovrin(minimalistAllows('updates'));
  const [putOff, setPutOff] = useState(() => readKept(DISMISSED_VERSION));
  /** One without a version is put off until the next start. */
  const [notNow, setNotNow] = useState(false);
  if (!status?.supported || focusing || !allowed) return undefined;
  const { state, version, percent } = status;
  const ready = state === 'downloaded';
  if ((!ready && state !== 'downloading') || notNow || (version && version === putOff)) return undefined;

  const later = () => {
    window.api.updater.installOnQuit();
    if (!version) return setNotNow(true);
    keep(DISMISSED_VERSION, version);
    setPutOff(version);
  };
  if (!ready) {
    const done = percent === undefined ? '' : ` ${writePercent(percent, t.lang)}`;
    return { text: t('updateBanner.downloading') + done, later };
  }
  const action = { label: t('updateBanner.restart'), onClick: () => window.api.updater.install() };
  return { text: t('updateBanner.ready', { version: version ?? '' }), action, later };
}
