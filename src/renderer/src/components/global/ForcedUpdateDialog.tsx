import { useEffect, useLayoutEffect, useState } from 'react';
import type { ClientCompatView } from '../../../../bridge/clientCompat';
import { sentences } from '../../../../shared/joined';
import { writePercent } from '../../../../shared/locale';
import { initialMode } from '../../start/mode';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { OriginDialog } from '../kit/OriginDialog';
import { useHoldToasts } from '../kit/toasts';
import { useForAWhile } from '../kit/useForAWhile';

/** A download that is done by then is never shown. */
const MOMENT_MS = 1500;
/** A program that still runs by then has not been updated. */
const INSTALL_MS = 20_000;

/** The service has stopped serving this version: without the update nothing goes on. */
export function ForcedUpdateDialog() {
  const view = useTovrin((state) => state.clientCompat);
  const phase = view?.phase;
  const [shown, setShown] = useState(false);
  useEffect(() => {
    if (phase !== 'downloading') return setShown(phase === 'ready' || phase === 'failed');
    const timer = setTimeout(() => setShown(true), MOMENT_MS);
    return () => clearTimeout(timer);
  }, [phase]);
  return view && shown ? <Update view={view} /> : null;
}

function Update({ view }: { view: ClientCompatView }) {
  const t = useT();
  useHoldToasts(true);
  useLayoutEffect(() => useTovrin.getState().pushBottomSheet(), []);
  return (
    <OriginDialog
      onClose={() => undefined}
      z={400}
      role="alertdialog"
      ariaLabel={t('clientCompat.blocked.title')}
      className="max-w-[384px]"
      backdropClassName="bg-[rgb(0_0_0/0.7)]"
      wrapperClassName={`dialog-place ${initialMode() === 'panel' ? 'is-below-titlebar' : ''}`}
      growOnly
      gate
      dismissOnBackdrop={false}
      dataContextMenu
    >
      <header>
        <h2>{t('clientCompat.blocked.title')}</h2>
      </header>
      <p>{t('clientCompat.blocked.body')}</p>
      {view.note && <p>{view.note}</p>}
      <Progress view={view} />
    </OriginDialog>
  );
}

function Progress({ view: { phase, percent } }: { view: ClientCompatView }) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const { retry, openDownload } = window.api.clientCompat;
  if (phase === 'ready') return <Install />;
  if (phase === 'downloading') {
    return (
      <>
        <div className="mt-4 flex justify-between gap-3 max-[400px]:mt-3 max-[400px]:text-xs">
          <span role="status">{t('clientCompat.blocked.downloading')}</span>
          {percent !== null && <span className="num font-medium">{writePercent(percent, lang)}</span>}
        </div>
        <div className={`progress mt-2 ${percent === null ? 'is-unknown' : ''}`}>
          <i className="duration-300" style={percent === null ? undefined : { width: `${Math.max(2, percent)}%` }} />
        </div>
      </>
    );
  }
  if (window.api.window.macAppStore) {
    return (
      <>
        <p className="mt-3.5 text-white max-[400px]:mt-2" role="status">
          {t('clientCompat.storeHint')}
        </p>
        <footer>
          <Button look="main" onClick={() => openDownload()}>
            {t('clientCompat.appStore')}
          </Button>
        </footer>
      </>
    );
  }
  return (
    <>
      <p className="mt-3.5 text-white max-[400px]:mt-2" role="status">
        {sentences(t.lang, t('clientCompat.downloadFailed'), t('clientCompat.blocked.failedHint'))}
      </p>
      <footer>
        <Button onClick={() => openDownload()}>{t('clientCompat.website')}</Button>
        <Button look="main" onClick={() => retry()}>
          {t('clientCompat.tryAgain')}
        </Button>
      </footer>
    </>
  );
}

function Install() {
  const t = useT();
  const [installing, setInstalling] = useForAWhile<true>(INSTALL_MS);
  const install = () => {
    setInstalling(true);
    window.api.clientCompat.install();
  };
  return (
    <>
      <p className="mt-3.5 text-white max-[400px]:mt-2" role="status">
        {t(installing ? 'clientCompat.blocked.installing' : 'clientCompat.blocked.ready')}
      </p>
      <footer>
        <Button look="main" busy={installing} onClick={install}>
          {t('clientCompat.updateNow')}
        </Button>
      </footer>
    </>
  );
}
