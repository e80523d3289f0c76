import { useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import { minimalistAllows } from '../../store/preferences';
import { useT } from '../../useT';
import { useHolds } from '../celebrations/useRise';
import { Button } from '../kit/Button';
import { Sheet } from '../kit/Sheet';
import { useSheetTurn } from '../kit/useSheetTurn';
import { Dusk } from './Dusk';

const dismiss = () => useTovrin.setState({ reflection: null });

/** Yesterday in a few words. It waits until nothing else is on the screen, and then stays until it is closed. */
export function ReflectionCard() {
  const t = useT();
  const reflection = useTovrin((state) => state.reflection);
  const { waits } = useHolds('reflection');
  const allowed = useTovrin(minimalistAllows('dailyReview'));
  const open = useSheetTurn(reflection !== null, allowed && !waits);
  /** Still read while the card goes. */
  const [text, setText] = useState(reflection);
  if (reflection !== null && reflection !== text) setText(reflection);

  // A user who is led elsewhere does not read on. One that still waits is not lost by that.
  const led = useTovrin(({ navTo, pageRequest }) => navTo !== null || pageRequest !== null);
  useEffect(() => {
    if (open && led) dismiss();
  }, [open, led]);
  return (
    <Sheet open={open} label={t('reflect.title')} onClose={dismiss} picture={<Dusk />}>
      <div role="status">
        <h2 className="font-semibold text-base/6">{t('reflect.title')}</h2>
        <p className="mt-1 whitespace-pre-line text-pretty">{text}</p>
      </div>
      <footer>
        <Button onClick={dismiss} data-dialog-close>
          {t('common.close')}
        </Button>
      </footer>
    </Sheet>
  );
}
