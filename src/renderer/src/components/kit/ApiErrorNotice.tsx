/*
 * Shows an error as an alert with its text and up to two buttons: one opens the contact window
 * when the error counts as the server's, the other runs the caller's retry.
 */
import { useT } from '../../useT';
import { apiErrorKind, apiErrorText } from './apiError';
import { Button } from './Button';

interface ApiErrorNoticeProps {
  error: unknown;
  /**
   * Without it there is no retry button, and unless the error is of the 'server' kind, the footer
   * is left out too.
   */
  onRetry?: () => void;
}

/** Stands where the content would, which could not be loaded. */
export function ApiErrorNotice({ error, onRetry }: ApiErrorNoticeProps) {
  const t = useT();
  const atFault = apiErrorKind(error) === 'server';
  return (
    <div className="failure" role="alert">
      <p>{apiErrorText(t, error)}</p>
      {(onRetry || atFault) && (
        <footer>
          {atFault && (
            <Button size="sm" look="bare" className="text-link" onClick={() => window.api.account.openContact()}>
              {t('error.reportBug')}
            </Button>
          )}
          {onRetry && (
            <Button size="sm" onClick={onRetry}>
              {t('error.retry')}
            </Button>
          )}
        </footer>
      )}
    </div>
  );
}
