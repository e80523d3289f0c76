/*
 * Asks for a reason in free words, with no choice before it. The store's `churnPrompt` opens the
 * question, and Survey awaits what `submitChurn` answers to show either thanks or a failure. Blank
 * words do not count as an answer.
 */
import { useState } from 'react';
import { useTovrin } from '../../store/index';
import { useUserKey } from '../../store/reading';
import { useT } from '../../useT';
import { Survey } from './Survey';
import { useShownOrEnded } from './useShownOrEnded';

const MAX_LENGTH = 500;

/** What has kept a founding tester away? The words of one user are not there for the next. */
export const ChurnPrompt = () => <Question key={useUserKey()} />;

function Question() {
  const t = useT();
  const open = useTovrin((state) => state.churnPrompt !== null);
  const { submitChurn, dismissChurn } = useTovrin.getState();
  useShownOrEnded(open, dismissChurn);
  const [reason, setReason] = useState('');
  // Serves a refusal and read thanks alike: both take the prompt out of the store and empty the
  // field, since the component stays mounted.
  const end = () => {
    dismissChurn();
    setReason('');
  };
  return (
    <Survey
      open={open}
      title={t('survey.churn.title')}
      about={t('survey.churn.q')}
      ready={reason.trim() !== ''}
      submit={t('survey.submit')}
      thanks={t('survey.thanks')}
      comment={{
        value: reason,
        onChange: setReason,
        placeholder: t('survey.churn.placeholder'),
        maxLength: MAX_LENGTH,
      }}
      send={() => submitChurn(reason)}
      onDismiss={end}
      onDone={end}
    />
  );
}
