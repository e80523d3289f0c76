/*
 * Lists the people the user has blocked and lets each one be unblocked. The list is fetched once
 * the user is signed in, narrowed by readBlocked and held in local state, where undefined means
 * not read yet and an empty array means nobody. A row that has been unblocked reports back and is
 * filtered out of that state, without a second fetch.
 */
import { useCallback, useEffect, useState } from 'react';
import { isRecord, list, record, text } from '../../../../shared/read';
import { useT } from '../../useT';
import { ApiErrorNotice } from '../kit/ApiErrorNotice';
import { apiErrorText } from '../kit/apiError';
import { Button } from '../kit/Button';
import { useMask } from '../kit/mask';
import { Private } from '../kit/Private';
import { SettingsGroup } from '../kit/SettingsGroup';
import { Skeleton } from '../kit/Skeleton';
import { useToast } from '../kit/toasts';
import { useBusy } from '../kit/useBusy';
import { useLong } from '../kit/useLong';
import { PetAvatar } from '../pet/PetAvatar';

interface Blocked {
  id: number;
  name: string;
}

/**
 * The answer is checked and not trusted to have a shape. An entry that is no record, or whose id
 * is not a number, gives undefined in place of a user. The id must be sound, because it is both
 * the row's key and the argument of unblock.
 */
const readBlocked = (answer: unknown): Blocked[] =>
  list(record(answer).blocks, (user) =>
    isRecord(user) && typeof user.id === 'number' ? { id: user.id, name: text(user.name) } : undefined,
  );

/** Whom the user has blocked. Only the service knows; without an account there is nobody. */
export function BlockedUsersSettings({ signedIn }: { signedIn: boolean }) {
  const t = useT();
  // Signed out, the list starts as empty, so the note appears at once and the placeholders never
  // do.
  const [blocked, setBlocked] = useState<readonly Blocked[] | undefined>(signedIn ? undefined : []);
  // The error is wrapped in an object, so that a rejection with null or undefined still counts as
  // a failure.
  const [failure, setFailure] = useState<{ error: unknown } | null>(null);
  // The empty dependency list keeps this function the same between renders; otherwise the effect
  // below would fetch again after each one. Clearing the failure first lets a retry show the
  // placeholders again.
  const load = useCallback(() => {
    setFailure(null);
    window.api.friends.blocks().then(
      (answer) => setBlocked(readBlocked(answer)),
      (error) => setFailure({ error }),
    );
  }, []);
  useEffect(() => {
    if (signedIn) load();
  }, [signedIn, load]);
  // An unread list matches neither the empty note nor the rows. Rows are removed with the updater
  // form, so two answers arriving close together each filter the latest list.
  return (
    <SettingsGroup title={t('blocked.title')}>
      {failure && <ApiErrorNotice error={failure.error} onRetry={load} />}
      {!failure && !blocked && <Waiting />}
      {blocked?.length === 0 && <p className="card-note">{t('blocked.empty')}</p>}
      {blocked?.map((user) => (
        <BlockedUser
          key={user.id}
          {...user}
          onUnblocked={() => setBlocked((blocked) => blocked?.filter(({ id }) => id !== user.id))}
        />
      ))}
    </SettingsGroup>
  );
}

function BlockedUser({ id, name, onUnblocked }: Blocked & { onUnblocked: () => void }) {
  const t = useT();
  const mask = useMask();
  const toast = useToast();
  const { busy, run } = useBusy();
  const unblock = () =>
    run(
      () => window.api.friends.unblock(id),
      onUnblocked,
      (error) => toast(apiErrorText(t, error), 'error'),
    );
  // The button's label carries the name, since each row has the same word on its button. It goes
  // through mask, because Private covers only the text beside it.
  return (
    <div className="row">
      <PetAvatar name={name} />
      <Private value={name} className="row-text" />
      <Button size="sm" busy={busy} aria-label={`${t('blocked.unblock')}: ${mask(name)}`} onClick={unblock}>
        {t('blocked.unblock')}
      </Button>
    </div>
  );
}

/**
 * Two empty rows stand there from the start, and their grey shapes come only when useLong says so,
 * which spares a quick answer the flicker.
 */
const Waiting = () => {
  const long = useLong();
  return (
    <div aria-busy>
      {[0, 1].map((nth) => (
        <div key={nth} className="row">
          {long && (
            <>
              <Skeleton className="size-9" rounded={18} />
              <Skeleton className="h-4 w-32" rounded={8} />
              <Skeleton className="ml-auto h-7 w-18" rounded={14} />
            </>
          )}
        </div>
      ))}
    </div>
  );
};
