import { useState } from 'react';
import { useTovrin } from '../../store/index';
import { keep, readKept } from '../../store/kept';
import { todayStr } from '../../store/today';
import { useT } from '../../useT';
import {
  formatPercent,
  formatUpdateBy,
  OUTDATED_DISMISSED_DAY,
  type OutdatedNotice,
  outdatedNotice,
  useClientCompat,
  useUpdateReady,
} from '../global/clientCompat';
import { Button } from '../kit/Button';
import { Tip } from '../kit/Tip';

/** Says that this version will stop working, once a day and never during a focus. */
export function CompanionOutdatedLine() {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const focusing = useTovrin((state) => state.timer?.kind === 'focus');
  // Another day is another chance.
  useTovrin((state) => state.currentDay);
  const view = useClientCompat();
  const updateReady = useUpdateReady();
  const [dismissedDay, setDismissedDay] = useState(() => readKept(OUTDATED_DISMISSED_DAY));
  const notice = outdatedNotice(view, dismissedDay !== todayStr(), updateReady);
  if (!view || !notice || focusing) return null;

  const store = window.api.window.macAppStore;
  const text = (): string => {
    if (notice === 'downloading') {
      const percent = view.percent === null ? '' : ` ${formatPercent(view.percent, lang)}`;
      return t('clientCompat.blocked.downloading') + percent;
    }
    if (notice === 'failed') return t(store ? 'clientCompat.storeHint' : 'clientCompat.downloadFailed');
    const date = formatUpdateBy(view.updateBy, lang);
    return date ? t('clientCompat.outdated.body', { date }) : t('clientCompat.outdated.soon');
  };
  const later = () => {
    const today = todayStr();
    keep(OUTDATED_DISMISSED_DAY, today);
    setDismissedDay(today);
  };
  return (
    <div className="float companion-line" role="status" data-companion-outdated={notice}>
      <Tip text={[text(), notice !== 'downloading' && view.note].filter(Boolean).join(' ')}>
        <p>{text()}</p>
      </Tip>
      <Button look="bare" onClick={later}>
        {t('updateBanner.later')}
      </Button>
      <Act notice={notice} store={store} />
    </div>
  );
}

function Act({ notice, store }: { notice: OutdatedNotice; store: boolean }) {
  const t = useT();
  const { openDownload, updateNow } = window.api.clientCompat;
  if (notice === 'downloading') return null;
  if (notice !== 'failed') {
    return (
      <Button look="main" onClick={updateNow}>
        {t('clientCompat.updateNow')}
      </Button>
    );
  }
  return (
    <Button look="main" onClick={openDownload}>
      {t(store ? 'clientCompat.appStore' : 'clientCompat.website')}
    </Button>
  );
}
