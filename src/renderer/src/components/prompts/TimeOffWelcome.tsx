/*
 * Tells the user how many days they rested. The drawer is open while the store holds the notice,
 * and its button, its dismissal and its end all call the same store action.
 */
import { useState } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { SurveyDrawer } from './SurveyDrawer';

/** The user is back from a leave. */
export function TimeOffWelcome() {
  const t = useT();
  const welcome = useTovrin((state) => state.timeOffWelcome);
  const dismiss = useTovrin((state) => state.dismissTimeOffWelcome);
  /** Still read while the sheet goes. */
  const [last, setLast] = useState(welcome);
  // Keeps the newest notice that is not null, so the number of days stays in the text after the
  // store is cleared. Once it is set, the condition is false and the render settles.
  if (welcome && welcome !== last) setLast(welcome);
  return (
    <SurveyDrawer
      open={welcome !== null}
      title={t('timeoff.welcome.title')}
      titleIcon={<Icon name="coffee" size={20} />}
      onDismiss={dismiss}
      onDone={dismiss}
    >
      {() => (
        <>
          <p>{t('timeoff.welcome.body', { days: last?.restedDays })}</p>
          <footer>
            <Button look="main" onClick={dismiss}>
              {t('timeoff.welcome.ok')}
            </Button>
          </footer>
        </>
      )}
    </SurveyDrawer>
  );
}
