import { isProvisional } from '../../../../../shared/sky/day';
import type { SkyDay, SkyStatus, TodaysSky } from '../../../../../shared/sky/sky';
import { useT } from '../../../useT';
import { ApiErrorNotice } from '../../kit/ApiErrorNotice';

/** The notices while the service has no shape for today. The day goes on gathering its stars. */

/** Stands in a sky that has nothing to draw. */
export function emptySkyKey(day: SkyDay | null, status: SkyStatus | undefined) {
  if (!day) return 'constellation.sky.loading';
  switch (status?.kind) {
    case 'offline':
    case 'server':
    case 'rate':
      return 'constellation.sky.unreachable';
    case 'auth':
      return 'constellation.sky.signedOut';
    case 'unavailable':
      return status.reason === 'exhausted' ? 'constellation.sky.exhausted' : 'constellation.sky.notReady';
    default:
      return 'constellation.sky.empty';
  }
}

const AUTH = ['constellation.notice.authTitle', 'constellation.notice.authBody'] as const;
const NOT_READY = ['constellation.notice.notReadyTitle', 'constellation.notice.notReadyBody'] as const;
const EXHAUSTED = ['constellation.notice.exhaustedTitle', 'constellation.notice.exhaustedDone'] as const;
const UNAVAILABLE = ['constellation.notice.unavailableTitle', 'constellation.notice.unavailableBody'] as const;

function wordsFor({ kind, reason }: SkyStatus) {
  if (kind === 'auth') return AUTH;
  if (kind !== 'unavailable') return UNAVAILABLE;
  return reason === 'not_ready' ? NOT_READY : reason === 'exhausted' ? EXHAUSTED : UNAVAILABLE;
}

interface SkyNoticeProps {
  day: TodaysSky | null;
  /** Asks the service again. */
  onRetry: () => void;
}

/** Stands above the sky. */
export function SkyNotice({ day, onRetry }: SkyNoticeProps) {
  const t = useT();
  const status = day?.secretStatus;
  if (!status || status.kind === 'ok') return null;
  // Another device may have given the day a shape for as long as the service has none.
  const standIn = isProvisional(day) && <p>{t('constellation.notice.standIn')}</p>;
  const failures: Partial<Record<SkyStatus['kind'], string>> = {
    offline: t('constellation.notice.offline'),
    server: 'HTTP503::',
    rate: 'HTTP429::',
  };
  const failure = failures[status.kind];
  if (failure) {
    return (
      <div className="sky-notice">
        <ApiErrorNotice error={failure} onRetry={onRetry} />
        {standIn}
      </div>
    );
  }
  const words = wordsFor(status);
  return (
    <section className={`sky-notice is-calm ${words === EXHAUSTED ? 'is-found' : ''}`} role="status">
      <h2>{t(words[0])}</h2>
      <p>{t(words[1])}</p>
      {standIn}
    </section>
  );
}
