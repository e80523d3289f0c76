/*
 * Shows the handle that opens the log sheet, and loads the sheet's code only when it is wanted.
 * Pointing at the handle or focusing it starts loading ahead of the click.
 */
import { Suspense, useCallback, useState } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { onDemand } from '../onDemand';

const LogSheet = onDemand(async () => (await import('./LogSheet')).LogSheet);
/**
 * A failed early load is dropped here, so that merely pointing at the handle leaves no unhandled
 * rejection.
 */
const load = () => void LogSheet.load().catch(() => undefined);

/** The way to what the timer did not see. While a period runs or a break is offered, handle and drawer are away. */
export function LogDrawer() {
  const t = useT();
  const isIdle = useTovrin((state) => !state.timer?.kind && !state.pendingBreak);
  const [open, setOpen] = useState(false);
  const [there, setThere] = useState(false);
  // Kept the same between renders, because LogSheet's closing timer starts over when onClose
  // changes.
  const close = useCallback(() => setOpen(false), []);
  // Set at the first opening and not taken back, so the sheet stays mounted and can roll away when
  // open turns false.
  if (open && !there) setThere(true);
  return (
    <>
      {isIdle && (
        <button
          type="button"
          className="log-handle island"
          aria-haspopup="dialog"
          onPointerEnter={load}
          onFocus={load}
          onClick={() => setOpen(true)}
          data-tour="logBreak"
        >
          <Icon name="chevron_up" size={14} />
          <span className="cut">{t('drawer.log')}</span>
        </button>
      )}
      {there && (
        <Suspense>
          <LogSheet open={open && isIdle} onClose={close} />
        </Suspense>
      )}
    </>
  );
}
