/*
 * Asks for one of three feelings and, once one is chosen, for what is missing. `useDue` opens and
 * ends the question, and its callback clears both fields. Survey sends them as one `weekly_pulse`
 * answer, with blank words turned into null, and keeps them for another try if sending fails.
 */
import { useState } from 'react';
import { useT } from '../../useT';
import { takePulse } from './due';
import { Choice, Survey } from './Survey';
import { useDue } from './useDue';

/**
 * Each value is both what is sent and the end of its label's key: 'very' reads
 * `survey.pulse.very`. Renaming one changes the answer and needs a new text.
 */
const FEELINGS = ['very', 'somewhat', 'not'] as const;
const MAX_LENGTH = 500;

/** Once a week: what would a founding tester miss? */
export function PulsePrompt() {
  const t = useT();
  const [pmf, setPmf] = useState<(typeof FEELINGS)[number] | null>(null);
  const [missing, setMissing] = useState('');
  const { open, end } = useDue(true, takePulse, () => {
    setPmf(null);
    setMissing('');
  });
  return (
    <Survey
      open={open}
      title={t('survey.pulse.title')}
      about={t('survey.pulse.q')}
      ready={pmf !== null}
      submit={t('survey.submit')}
      thanks={t('survey.thanks')}
      comment={
        pmf === null
          ? undefined
          : {
              value: missing,
              onChange: setMissing,
              label: t('survey.pulse.missing'),
              placeholder: t('survey.pulse.missingPlaceholder'),
              maxLength: MAX_LENGTH,
            }
      }
      send={() => window.api.ai.submitSurvey('weekly_pulse', { pmf, missing: missing.trim() || null })}
      onDismiss={end}
      onDone={end}
    >
      <Choice
        className="feelings"
        label={t('survey.pulse.q')}
        value={pmf}
        onChange={setPmf}
        options={FEELINGS.map((value) => ({ value, label: t(`survey.pulse.${value}`) }))}
      />
    </Survey>
  );
}
