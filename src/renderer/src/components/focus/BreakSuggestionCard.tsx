import { useState } from 'react';
import type { BreakSuggestion } from '../../../../shared/timer';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Offer } from '../kit/Offer';
import { Stepper } from '../kit/Stepper';
import { startTimer } from './timerActions';

interface BreakSuggestionCardProps {
  suggestion: BreakSuggestion;
  /** It stands alone on the screen, and larger. */
  minimal: boolean;
}

/** The break after a focus. It stays when it cannot start yet. */
export function BreakSuggestionCard({ suggestion, minimal }: BreakSuggestionCardProps) {
  const t = useT();
  const dismiss = useTovrin((state) => state.dismissBreak);
  const [minutes, setMinutes] = useState(suggestion.suggested);
  return (
    <div style={{ zoom: minimal ? 1.5 : undefined }}>
      <Offer yes={t('break.start')} no={t('common.skip')} onYes={() => startTimer('break', minutes)} onNo={dismiss}>
        <Stepper look="large" value={minutes} min={suggestion.min} max={suggestion.max} onChange={setMinutes}>
          {t('unit.mShort', { n: minutes })}
        </Stepper>
      </Offer>
    </div>
  );
}
