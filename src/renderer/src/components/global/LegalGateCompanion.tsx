import { useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { isLegalGateOpen } from '../../store/legalGate';

/** The companion is too small for the question: the panel opens in its place, and asks it. */
export function LegalGateCompanion() {
  const open = useTovrin(isLegalGateOpen);
  useEffect(() => {
    if (open) window.api.window.setMode('panel').catch(() => undefined);
  }, [open]);
  return null;
}
