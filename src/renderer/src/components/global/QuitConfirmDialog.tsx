import { useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Question } from '../kit/Question';

/** Asked for the core before it cuts a running focus short. */
export function QuitConfirmDialog() {
  const t = useT();
  const [open, setOpen] = useState(false);
  useEffect(
    () =>
      window.api.app.onQuitConfirm(() => {
        // At once: a core that hears nothing asks by itself.
        window.api.app.quitAsking();
        setOpen(true);
      }),
    [],
  );
  if (!open) return null;
  return (
    <Question
      title={t('quit.title')}
      z={95}
      className="max-w-[384px]"
      backdropClassName="bg-[rgb(0_0_0/0.6)]"
      no={t('quit.quit')}
      onNo={() => {
        useTovrin.getState().giveUpFocus();
        window.api.app.confirmQuit();
      }}
      yes={t('quit.keep')}
      onYes={() => window.api.app.cancelQuit()}
      onClose={() => setOpen(false)}
    >
      {t('quit.body')}
    </Question>
  );
}
