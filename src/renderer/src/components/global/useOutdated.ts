import { useState } from 'react';
import { writePercent } from '../../../../shared/locale';
import { useTovrin } from '../../store/index';
import { keep, readKept } from '../../store/kept';
import { todayStr } from '../../store/today';
import { useT } from '../../useT';
import { formatUpdateBy, type OutdatedNotice, outdatedNotice } from './clientCompat';

/** Holds the day on which the user did not want to hear of it any more, in whichever window. */
const DISMISSED_DAY = 'tovrin.updateBanner.outdatedDismissedDay';

export interface Outdated {
  notice: OutdatedNotice;
  text: string;
  /** The service's own words about it. */
  note: string | null;
  /** The user's way out. */
  action?: { label: string; onClick: () => void };
  /** Not today. */
  later: () => void;
}

/** That this version will stop working: said once a day, and never during a focus. */
export function useOutdated(updaterDownloaded: boolean): Outdated | undefined {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const focusing = useTovrin((state) => state.timer?.kind === 'focus');
  // Another day is another chance.
  useTovrin((state) => state.currentDay);
  const view = useTovrin((state) => state.clientCompat);
  const [dismissedDay, setDismissedDay] = useState(() => readKept(DISMISSED_DAY));
  const notice = outdatedNotice(view, dismissedDay !== todayStr(), updaterDownloaded);
  if (!view || !notice || focusing) return undefined;

  const later = () => {
    const today = todayStr();
    keep(DISMISSED_DAY, today);
    setDismissedDay(today);
  };
  const { openDownload, updateNow } = window.api.clientCompat;
  if (notice === 'downloading') {
    const percent = view.percent === null ? '' : ` ${writePercent(view.percent, lang)}`;
    return { notice, text: t('clientCompat.blocked.downloading') + percent, note: null, later };
  }
  if (notice === 'failed') {
    const store = window.api.window.macAppStore;
    const action = {
      label: t(store ? 'clientCompat.appStore' : 'clientCompat.website'),
      onClick: () => openDownload(),
    };
    return {
      notice,
      text: t(store ? 'clientCompat.storeHint' : 'clientCompat.downloadFailed'),
      note: null,
      action,
      later,
    };
  }
  const date = formatUpdateBy(view.updateBy, lang);
  const text = date ? t('clientCompat.outdated.body', { date }) : t('clientCompat.outdated.soon');
  const action = { label: t('clientCompat.updateNow'), onClick: () => updateNow() };
  return { notice, text, note: view.note, action, later };
}
