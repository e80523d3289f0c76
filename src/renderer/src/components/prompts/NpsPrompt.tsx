/*
 * Asks for a score from 0 to 10, then for words that suit the score. `useDue` says when the
 * question is open and ends it, while Survey sends the answer through the preload API. Answers and
 * refusals are noted separately.
 */
import { useState } from 'react';
import { useT } from '../../useT';
import { countStart, noteDismissed, noteResponded } from './due';
import { Choice, Survey } from './Survey';
import { useDue } from './useDue';

const SCORES = Array.from({ length: 11 }, (_, score) => score);
/**
 * The lowest score with the promoter's placeholder: 9 and 10 get it, 8 gets the other one.
 */
const PROMOTES = 9;
const MAX_LENGTH = 1000;

/** Would the user recommend the program? Founding testers are asked other things. */
export function NpsPrompt() {
  const t = useT();
  const [score, setScore] = useState<number | null>(null);
  const [text, setText] = useState('');
  const { open, end } = useDue(false, countStart, () => {
    setScore(null);
    setText('');
  });
  return (
    <Survey
      open={open}
      title={t('nps.title')}
      about={t('nps.desc')}
      ready={score !== null}
      submit={t('nps.submit')}
      thanks={t('nps.thanks')}
      comment={
        score === null
          ? undefined
          : {
              value: text,
              onChange: setText,
              placeholder: t(score >= PROMOTES ? 'nps.commentPromoter' : 'nps.commentPlaceholder'),
              maxLength: MAX_LENGTH,
            }
      }
      send={() => {
        // Noted before the request, so it holds whether or not the answer arrives.
        noteResponded();
        // A score of 0 is a real answer, which is why the checks are against null. Words of
        // nothing but spaces go out as null.
        return window.api.ai.submitNps(score ?? 0, text.trim() || null);
      }}
      onDismiss={() => {
        noteDismissed(Date.now());
        end();
      }}
      onDone={end}
    >
      <Choice
        className="scores"
        label={t('nps.desc')}
        value={score}
        onChange={setScore}
        options={SCORES.map((value) => ({ value, label: String(value) }))}
      />
      <p className="score-ends" aria-hidden="true">
        <span>{t('nps.unlikely')}</span>
        <span>{t('nps.likely')}</span>
      </p>
    </Survey>
  );
}
