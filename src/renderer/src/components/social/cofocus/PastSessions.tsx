import { useEffect, useState } from 'react';
import type { Id } from '../../../store/company';
import { useT } from '../../../useT';
import { IconButton } from '../../kit/IconButton';
import { PrivateLine } from '../../kit/Private';
import { type PastSession, readSessionPage, type SessionPage } from './history';

const NOTHING: SessionPage = { items: [], lastPage: 1 };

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
  const [page, setPage] = useState(1);
  const [known, setKnown] = useState<SessionPage>();
  useEffect(() => {
    let late = false;
    window.api.friends.cofocusHistory(friendshipId, page).then(
      (answer) => late || setKnown(readSessionPage(answer)),
      () => late || setKnown(NOTHING),
    );
    return () => {
      late = true;
    };
  }, [friendshipId, page]);
  return (
    <section className="past-sessions">
      <h3>{t('cofocus.history')}</h3>
      {!known && <p>…</p>}
      {known?.items.length === 0 && <p>{t('cofocus.noHistory')}</p>}
      {known && known.items.length > 0 && (
        <ul>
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
            onClick={() => setPage(page - 1)}
          />
          <span aria-live="polite">
            {page} / {known.lastPage}
          </span>
          <IconButton
            label={t('music.next')}
            icon="chevron_right"
            disabled={page >= known.lastPage}
            onClick={() => setPage(page + 1)}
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
