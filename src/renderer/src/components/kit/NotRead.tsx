import { useRef } from 'react';
import { useT } from '../../useT';
import { Button } from './Button';
import { useBusy } from './useBusy';
import { usePassFocusOn } from './usePassFocusOn';

interface NotReadProps {
  /** If the list cannot be read now either, this is still there, and can be pressed again. */
  onRetry: () => unknown;
  /** Its space, where it does not stand in place of a whole list. */
  className?: string;
  /** Names the thing that could not be read, where there are words for it. */
  children?: string;
}

/** Stands in place of a list that could not be read. */
export function NotRead({ onRetry, className = 'px-6 py-14', children }: NotReadProps) {
  const t = useT();
  const { busy, run } = useBusy();
  const place = useRef<HTMLDivElement>(null);
  usePassFocusOn(place);
  return (
    <div ref={place} className={`grid justify-items-center gap-3 text-center text-muted ${className}`} role="alert">
      <p>{children ?? t('error.list')}</p>
      <Button busy={busy} onClick={() => run(onRetry)}>
        {t('error.retry')}
      </Button>
    </div>
  );
}
