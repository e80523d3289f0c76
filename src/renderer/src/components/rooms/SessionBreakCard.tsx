/*
 * Offers a break after a focus, or the next focus at once. The prompt brings the count of cycles,
 * the suggested break and the range for a long one. The card itself keeps only the chosen minutes,
 * and both answers run their store action through attempt.
 */
import { useState } from 'react';
import { useTovrin } from '../../store/index';
import type { SessionBreakPrompt } from '../../store/rooms';
import { useT } from '../../useT';
import { attempt } from '../focus/timerActions';
import { Offer } from '../kit/Offer';
import { Slider } from '../kit/Slider';
import { useMinutesText } from './useMinutesText';

interface SessionBreakCardProps {
  prompt: SessionBreakPrompt;
  /** It stands alone on the screen, and larger. */
  minimal: boolean;
}

/** After each focus in a timeless room: a break outside, or the next focus. */
export function SessionBreakCard({ prompt, minimal }: SessionBreakCardProps) {
  const t = useT();
  const total = useMinutesText(useTovrin((state) => state.sessionTotalSeconds));
  const { cycles, isLong, breakMins, longMin, longMax } = prompt;
  // The suggestion is taken once, when the card mounts. Only a long break has the slider, which
  // keeps the value between longMin and longMax; a short one is taken with the suggested minutes.
  const [minutes, setMinutes] = useState(breakMins);
  // These are actions and not data to show, so no subscription is needed.
  const { takeSessionBreak, skipSessionBreak } = useTovrin.getState();
  return (
    <div style={{ zoom: minimal ? 1.5 : undefined }}>
      <Offer
        yes={t('focus.cycle.take')}
        no={t('focus.cycle.keep')}
        onYes={() => void attempt('break.start', () => takeSessionBreak(minutes))}
        onNo={() => void attempt('timer.startFocus', skipSessionBreak)}
      >
        <p className="text-center">
          <b className="block font-semibold text-base">{t('focus.cycle.done', { n: cycles })}</b>
          <span className="text-muted text-sm">{t('focus.cycle.total', { t: total })}</span>
        </p>
        {isLong && (
          <div className="grid w-56 justify-items-center gap-1">
            <Slider
              label={t('focus.cycle.breakMins', { m: minutes })}
              value={minutes}
              min={longMin}
              max={longMax}
              onChange={setMinutes}
            />
            <output className="num text-muted text-sm">{t('focus.cycle.breakMins', { m: minutes })}</output>
          </div>
        )}
      </Offer>
    </div>
  );
}
