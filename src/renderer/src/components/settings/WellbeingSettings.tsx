import { type CSSProperties, useEffect } from 'react';
import { two } from '../../../../lib/clock';
import { MAX_INTERVAL, MIN_INTERVAL, type QuietHours } from '../../../../shared/nudges';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { NotRead } from '../kit/NotRead';
import { phrase } from '../kit/phrase';
import { SettingCheck } from '../kit/SettingRow';
import { SettingsGroup } from '../kit/SettingsGroup';
import { Stepper } from '../kit/Stepper';
import { CardSky } from '../pet/CardSky';

/** The pet's reminders, how often they come, and when the pet keeps quiet. */
export function WellbeingSettings() {
  const t = useT();
  const nudges = useTovrin((state) => state.nudges);
  const quiet = useTovrin((state) => state.quiet);
  const { loadNudges, setNudgeEnabled, adjustNudgeInterval, resetNudgeIntervals } = useTovrin.getState();
  const { setQuietEnabled, adjustQuietStart, adjustQuietEnd } = useTovrin.getState();
  const load = () => loadNudges().catch(() => undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, for a user who comes before it is read.
  useEffect(() => void load(), []);
  if (nudges.length === 0) return <NotRead onRetry={load} />;
  return (
    <>
      <SettingsGroup
        title={t('settings.wellbeing')}
        subtitle={t('settings.wellbeingHint')}
        meta={
          <Button size="sm" look="bare" tip={t('settings.resetTimesHint')} onClick={resetNudgeIntervals}>
            {t('settings.resetTimes')}
          </Button>
        }
      >
        {nudges.map(({ kind, enabled, intervalMin }) => (
          <SettingCheck
            key={kind}
            title={t(`nudge.name.${kind}`)}
            hint={t(`nudge.desc.${kind}`)}
            checked={enabled}
            onChange={(enabled) => setNudgeEnabled(kind, enabled)}
          >
            {enabled && (
              <Stepper
                words="common"
                value={intervalMin}
                min={MIN_INTERVAL}
                max={MAX_INTERVAL}
                onChange={(next) => adjustNudgeInterval(kind, next - intervalMin)}
              >
                {t('settings.everyShort', { n: intervalMin })}
              </Stepper>
            )}
          </SettingCheck>
        ))}
      </SettingsGroup>
      <SettingsGroup picture={<Night {...quiet} />}>
        <SettingCheck title={t('settings.quietHours')} checked={quiet.enabled} onChange={setQuietEnabled}>
          {quiet.enabled && (
            <div className="hours muted">
              {phrase(t, 'settings.quietRange', {
                from: <TimeStepper minutes={quiet.startMin} onAdjust={adjustQuietStart} />,
                to: <TimeStepper minutes={quiet.endMin} onAdjust={adjustQuietEnd} />,
              })}
            </div>
          )}
        </SettingCheck>
        <p className="card-note">{t('settings.quietDesc')}</p>
      </SettingsGroup>
    </>
  );
}

const STEP = 30;

interface TimeStepperProps {
  /** After midnight. */
  minutes: number;
  onAdjust: (by: number) => void;
}

/** A time of day that goes on past midnight. */
function TimeStepper({ minutes, onAdjust }: TimeStepperProps) {
  return (
    <Stepper words="common" value={0} min={-1} max={1} onChange={(steps) => onAdjust(steps * STEP)}>
      {two(Math.floor(minutes / 60))}:{two(minutes % 60)}
    </Stepper>
  );
}

const DAY = 24 * 60;
const STARS = [
  [22, 62, 0.8],
  [30, 40, 1.1],
  [38, 58, 0.7],
  [44, 24, 0.9],
  [57, 32, 0.7],
  [70, 66, 0.9],
  [80, 58, 0.7],
] as const;

/**
 * The quiet hours as a dome of night over the sleeping pet. The strip runs from noon to noon, so that a night is one piece;
 * of what goes on past noon, the rest begins at the left.
 */
function Night({ enabled, startMin, endMin }: QuietHours) {
  const from = (startMin + DAY / 2) % DAY;
  const long = enabled ? (endMin - startMin + DAY) % DAY : 0;
  const share = (minutes: number) => `${(minutes / DAY) * 100}%`;
  const dome = (from: number) => (
    <span className="dome" style={{ '--from': share(from), '--long': share(long) } as CSSProperties}>
      <svg width="100%" height="100%" fill="#fff" aria-hidden="true">
        {STARS.map(([x, y, r]) => (
          <circle key={x} cx={`${x}%`} cy={y} r={r} />
        ))}
        <svg x="64%" y="26" width="16" height="16" viewBox="0 0 24 24" aria-hidden="true">
          <path fill="#ffeec4" d="M15.5 2.5A10 10 0 1 0 21.5 16 8.6 8.6 0 0 1 15.5 2.5z" />
        </svg>
      </svg>
    </span>
  );
  const middle = long > 0 ? (from + long / 2) % DAY : DAY / 2;
  return (
    <CardSky
      className="night"
      mood={long > 0 ? 'resting' : 'idle'}
      style={{ '--middle': share(middle) } as CSSProperties}
      sky={
        long > 0 && (
          <>
            {dome(from)}
            {from + long > DAY && dome(from - DAY)}
          </>
        )
      }
    />
  );
}
