import { useEffect, useState } from 'react';
import { crashTexts, loadCrashTexts, resolveLang } from '../text';

/** The store may be what broke: the saved language comes from the core itself. */
const loadOwnTexts = async () => loadCrashTexts(resolveLang(window.api.prefs.initialLang()));

interface CrashScreenProps {
  message: string;
  reported: boolean;
  reload: () => void;
}

/** Stands in for the whole page. Uses no store, theme or icon. */
export function CrashScreen({ message, reported, reload }: CrashScreenProps) {
  const [t, setTexts] = useState(() => crashTexts);
  useEffect(() => {
    loadOwnTexts().then(
      (texts) => setTexts(() => texts),
      () => undefined,
    );
  }, []);
  const [reloading, setReloading] = useState(false);
  return (
    <main className="crash-screen" role="alert">
      <span className="crash-face" aria-hidden="true">
        🫠
      </span>
      <h1>{t('crash.title')}</h1>
      <p>{t('crash.body')}</p>
      <div>
        <button
          type="button"
          onClick={() => {
            setReloading(true);
            reload();
          }}
        >
          {t(reloading ? 'crash.reloading' : 'crash.reload')}
        </button>
      </div>
      {/* It keeps its place while that is open, so that the button stays where it is. */}
      <small className={reported ? '' : 'invisible'}>{t('crash.reported')}</small>
      <code>{message}</code>
    </main>
  );
}
