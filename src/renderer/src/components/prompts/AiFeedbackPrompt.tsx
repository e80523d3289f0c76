/*
 * Asks for a rating of one to five stars and, once a star is chosen, for words about it. The store
 * opens the question through `aiFeedbackPrompt`, Survey runs the steps of sending, and the answer
 * goes back to the store. Rating and words live in Question, which starts afresh when its key
 * changes.
 */
import { useState } from 'react';
import { useTovrin } from '../../store/index';
import { useUserKey } from '../../store/reading';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { Choice, Survey } from './Survey';
import { useShownOrEnded } from './useShownOrEnded';

const STARS = [1, 2, 3, 4, 5] as const;
const MAX_LENGTH = 500;

/** How good were the steps that the AI has made of a task? The words of one user are not there for the next. */
export const AiFeedbackPrompt = () => <Question key={useUserKey()} />;

function Question() {
  const t = useT();
  // Boiled down to a boolean, so one waiting prompt replacing another does not render this again.
  const open = useTovrin((state) => state.aiFeedbackPrompt !== null);
  const { submitAiFeedback, dismissAiFeedback } = useTovrin.getState();
  useShownOrEnded(open, dismissAiFeedback);
  const [rating, setRating] = useState<number | null>(null);
  const [text, setText] = useState('');
  const forget = () => {
    setRating(null);
    setText('');
  };
  // 5 asks one thing, 4 another, 1 to 3 the last. No rating lands there too, but then the field is
  // not shown.
  const asks =
    rating === 5 ? 'ai.feedback.commentHigh' : rating === 4 ? 'ai.feedback.commentMid' : 'ai.feedback.commentLow';
  return (
    <Survey
      open={open}
      title={t('ai.feedback.dialogTitle')}
      about={t('ai.feedback.dialogDesc')}
      ready={rating !== null}
      submit={t('ai.feedback.submit')}
      thanks={t('survey.thanks')}
      comment={
        rating === null
          ? undefined
          : {
              value: text,
              onChange: setText,
              label: t(asks),
              placeholder: t('ai.feedback.commentPlaceholder'),
              maxLength: MAX_LENGTH,
            }
      }
      // Nobody hears whether it has arrived.
      send={async () => {
        // Survey sends nothing until `ready`, so the 0 merely satisfies the type.
        submitAiFeedback(rating ?? 0, text);
        return true;
      }}
      onDismiss={() => {
        dismissAiFeedback();
        // Question stays mounted while the drawer is closed, so the next question would otherwise
        // open with this answer in it.
        forget();
      }}
      onDone={forget}
    >
      <Choice
        className="rating"
        label={t('ai.feedback.dialogTitle')}
        value={rating}
        onChange={setRating}
        options={STARS.map((n) => ({
          value: n,
          label: t('ai.feedback.star', { n }),
          shows: <Icon name="star" size={28} />,
        }))}
      />
    </Survey>
  );
}
