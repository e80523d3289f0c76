import { useEffect, useRef, useState } from 'react';
import type { Id } from '../../../../../shared/read';
import { useT } from '../../../useT';
import { IconButton } from '../../kit/IconButton';
import { NotRead } from '../../kit/NotRead';
import { PrivateLine } from '../../kit/Private';
import { type PastSession, readSessionPage, type SessionPage } from './history';

/** The month and the day, and the time, as the system writes them. */
function fmtWhen(iso: string): string {
  const at = new Date(iso);
  if (Number.isNaN(at.getTime())) return '';
  const day = at.toLocaleDateString(undefined, { month: 'short', day: 'numeric' });
  return `${day}, ${at.toLocaleTimeString(undefined, { hour: '2-digit', minute: '2-digit' })}`;
}

/** The sessions that two friends have had, a page at a time. One page stays until the next is there. */
export function PastSessions({ friendshipId }: { friendshipId: Id }) {
  const t = useT();
  const [known, setKnown] = useState<SessionPage & { page: number }>();
  const [page, setPage] = useState(1);
  const [failed, setFailed] = useState(false);
  /** The page that the user waits for; none once they have gone. */
  const wanted = useRef(0);
  const turnTo = async (next: number) => {
    wanted.current = next;
    setPage(next);
    const answer = await window.api.friends.cofocusHistory(friendshipId, next).then(readSessionPage, () => undefined);
    if (wanted.current !== next) return;
    setFailed(!answer);
    if (answer) setKnown({ ...answer, page: next });
    else setPage(known?.page ?? 1);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: it begins with the first page.
  useEffect(() => {
    void turnTo(1);
    return () => {
      wanted.current = 0;
    };
  }, [friendshipId]);
  return (
    <section className="past-sessions">
      <h3>{t('cofocus.history')}</h3>
      {!known && (failed ? <NotRead onRetry={() => turnTo(1)} className="py-2" /> : <p>…</p>)}
      {known?.items.length === 0 && <p>{t('cofocus.noHistory')}</p>}
      {known && known.items.length > 0 && (
        // biome-ignore lint/a11y/noNoninteractiveTabindex: without it the keyboard could not scroll the list.
        <ul tabIndex={0}>
          {known.items.map((item) => (
            <Session key={item.id} {...item} />
          ))}
        </ul>
      )}
      {known && known.lastPage > 1 && (
        <nav>
          <IconButton
            label={t('music.prev')}
            icon="chevron_left"
            disabled={page <= 1}
            onClick={() => turnTo(page - 1)}
          />
          <span aria-live="polite">
            {page} / {known.lastPage}
          </span>
          <IconButton
            label={t('music.next')}
            icon="chevron_right"
            disabled={page >= known.lastPage}
            onClick={() => turnTo(page + 1)}
          />
        </nav>
      )}
    </section>
  );
}

function Session({ from, to, at, minutes, bothCompleted, fromSpent, toSpent }: PastSession) {
  const t = useT();
  return (
    <li>
      <PrivateLine
        render={(p) => (
          <>
            <span>
              {p(from)} → {p(to)}
            </span>
            <time dateTime={at}>{fmtWhen(at)}</time>
            <small>
              {t('cofocus.minSession', { n: minutes })}
              {' · '}
              {bothCompleted
                ? t('cofocus.bothCompleted')
                : t('cofocus.spentEach', { from: p(from), a: fromSpent, to: p(to), b: toSpent })}
            </small>
          </>
        )}
      />
    </li>
  );
}
