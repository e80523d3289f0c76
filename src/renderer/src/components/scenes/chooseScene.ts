import type { BackgroundScene } from '../../../../shared/media/scenes';
import { useTovrin } from '../../store/index';
import { useToasts } from '../kit/toasts';

const WHY = { 'needs-internet': 'bg.needsInternet', refused: 'error.generic' } as const;

/** Puts a scene behind the pet, or says why there is none. */
export async function chooseScene(scene: BackgroundScene): Promise<void> {
  const { applyBackground, t } = useTovrin.getState();
  const why = await applyBackground(scene);
  if (why) useToasts.getState().push(t(WHY[why]), 'warning');
}
