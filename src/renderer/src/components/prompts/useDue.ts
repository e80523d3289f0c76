import { useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import { minimalistAllows } from '../../store/preferences';

/** Whether a question is open that only some are asked. For anybody else, and for the next of them, it is decided anew. */
export function useDue(founder: boolean, isDue: (now: number) => boolean, forget: () => void) {
  const asked = useTovrin(
    (state) =>
      state.account?.signedIn === true && state.account.founder === founder && minimalistAllows('surveys')(state),
  );
  const [open, setOpen] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is decided once, when they come.
  useEffect(() => {
    if (!asked) return;
    setOpen(isDue(Date.now()));
    return () => {
      setOpen(false);
      forget();
    };
  }, [asked]);
  const end = () => {
    setOpen(false);
    forget();
  };
  return { open: open && asked, end };
}
