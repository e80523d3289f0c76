import { type ReactNode, useCallback, useContext, useEffect, useMemo, useRef, useState } from 'react';
import type { ReceivedCheer } from '../../../../../shared/cheers';
import type { Id } from '../../../../../shared/read';
import { useTovrin } from '../../../store/index';
import { newestNotices, readOlder, receivedCheers, useNotices } from '../../../store/others/notices';
import { useOffline } from '../../../store/reading';
import { useT } from '../../../useT';
import { WeekDialog } from '../../groups/hall/WeekDialog';
import { ApiErrorNotice } from '../../kit/ApiErrorNotice';
import { Dropdown } from '../../kit/Dropdown';
import { PageAnimContext } from '../../kit/ModalShell';
import { NotRead } from '../../kit/NotRead';
import { Refresh } from '../../kit/Refresh';
import { SkeletonRows } from '../../kit/Skeleton';
import { useLong } from '../../kit/useLong';
import { type SocialTabProps, useWays } from '../../panel/ways';
import { Meeting } from '../friends/Meeting';
import { Asks, useAsks } from './Asks';
import { CheerCourier, CheerReplay } from './CheerReplay';
import { CheerRow } from './CheerRow';
import { CofocusChain } from './CofocusChain';
import { forgetAnswers } from './DuoAnswer';
import { type FeedRow, type Filter, feedRows, orderFeed } from './feed';
import { CATEGORIES, type Way } from './kinds';
import { MailCopyDialog } from './mail/MailCopyDialog';
import { NoticeCard } from './NoticeCard';
import { ReportDialog } from './ReportDialog';
import { RestDialog } from './RestDialog';
import { useFeed } from './useFeed';
import { runFeedTime, useFeedTime } from './When';

const FILTERS = ['all', ...CATEGORIES] as const;
/** The kept answers of the core behind it. */
const READS = ['cheers', 'notifications', 'friends'];

/** Where the pages that a notice has opened lead back to. */
const HERE = 'notifications';

const NO_CHEERS: readonly ReceivedCheer[] = [];

type Opened = Way | { to: 'short' | 'full'; cheer: ReceivedCheer };

/** The requests of others, and the news. */
export function NotificationsView(_: SocialTabProps) {
  const t = useT();
  const offline = useOffline();
  const { refresh } = useFeed();
  // Who is led here, as by a link into a group, is shown what it is about.
  const { asked } = useContext(PageAnimContext);
  const [chosen, setChosen] = useState<{ filter: Filter; asked: unknown }>();
  const filter = chosen && chosen.asked === asked ? chosen.filter : 'all';
  const [opened, open] = useState<Opened>();
  const panel = useWays();
  /** It changes while the user scrolls; the rows need not. */
  const latest = useRef(panel);
  latest.current = panel;
  useEffect(() => {
    const end = runFeedTime();
    return () => {
      end();
      forgetAnswers();
    };
  }, []);

  const go = useCallback((way: Way) => {
    const { wayTo } = latest.current;
    if (way.to === 'group') wayTo('social')(way.target);
    else if (way.to === 'skies') wayTo('constellation')(way.at && { at: way.at }, HERE);
    else open(way);
  }, []);
  const openCheer = useCallback((cheer: ReceivedCheer, to: 'short' | 'full') => open({ to, cheer }), []);
  const askAnew = async () => {
    void useTovrin.getState().pollGroupInvites();
    await window.api.social.invalidate(READS);
    await refresh();
  };
  return (
    <div className="notices">
      <header>
        <Dropdown
          size="sm"
          value={filter}
          options={FILTERS.map((value) => ({ value, label: t(`notif.filter.${value}`) }))}
          onChange={(value) => setChosen({ filter: value as Filter, asked })}
          ariaLabel={t('notif.filter.all')}
        />
        <Refresh refresh={askAnew} disabled={offline} />
      </header>
      <Asks filter={filter} refresh={refresh} />
      <Feed filter={filter} refresh={refresh}>
        {({ key, cheer, notice, chain }) =>
          cheer ? (
            <CheerRow key={key} cheer={cheer} onOpen={openCheer} />
          ) : chain ? (
            <CofocusChain key={key} chain={chain} />
          ) : (
            notice && <NoticeCard key={key} {...{ notice, go }} />
          )
        }
      </Feed>
      {opened && <Dialog opened={opened} go={go} onClose={() => open(undefined)} />}
    </div>
  );
}

interface FeedProps {
  filter: Filter;
  refresh: () => Promise<void>;
  children: (row: FeedRow) => ReactNode;
}

function Feed({ filter, refresh, children }: FeedProps) {
  const t = useT();
  const long = useLong();
  const { value: cheers, failed: noCheers, error: cheersError } = receivedCheers.use();
  const noNotices = newestNotices.use(({ failed }) => failed);
  const noticesError = newestNotices.use(({ error }) => error);
  const isRead = newestNotices.use(({ value }) => value !== undefined);
  const { notices, hasMore, older } = useNotices();
  const now = useFeedTime((state) => state.now);
  /** Which notices were new when they were first seen here. */
  const frozen = useRef(new Map<string, boolean>());
  const rows = useMemo(
    () => orderFeed(feedRows({ cheers: cheers ?? NO_CHEERS, notices, filter, now }), frozen.current),
    [cheers, notices, filter, now],
  );
  const { requests, invites, link } = useAsks(filter);

  const known = (cheers || noCheers) && (isRead || noNotices || notices.length > 0);
  if (!known) return long ? <SkeletonRows count={3} height={64} gap={12} /> : null;
  const failed = noCheers || noNotices;
  const asked = requests.length + invites.length > 0 || link !== null;
  return (
    <>
      {rows.length > 0 && <ul className="feed">{rows.map(children)}</ul>}
      {rows.length === 0 && failed && (
        <ApiErrorNotice error={noCheers ? cheersError : noticesError} onRetry={refresh} />
      )}
      {rows.length === 0 && !failed && !hasMore && !asked && (
        <Meeting>
          <p>{t('notif.empty')}</p>
        </Meeting>
      )}
      {hasMore && <Older key={filter} news={notices} />}
      {older === 'coming' && (
        <p className="feed-more" role="status">
          {t('notif.loadingMore')}
        </p>
      )}
    </>
  );
}

/** Before the place itself is seen. */
const MARGIN = '160px';

/**
 * The place where older notices follow. They are read, a page at a time, for as long as it is in view: the filter may let
 * nothing of a page through.
 */
function Older({ news }: { news: unknown }) {
  const place = useRef<HTMLDivElement>(null);
  const [seen, setSeen] = useState(false);
  const failed = useNotices(({ older }) => older === 'failed');
  useEffect(() => {
    if (!place.current) return;
    const scroller = place.current.closest('.page-scroller');
    const observer = new IntersectionObserver(([entry]) => setSeen(entry?.isIntersecting === true), {
      root: scroller,
      rootMargin: MARGIN,
    });
    observer.observe(place.current);
    return () => observer.disconnect();
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the place may still be in view after a page has come.
  useEffect(() => {
    if (seen) void readOlder();
  }, [seen, news]);
  return <div ref={place}>{failed && <NotRead className="py-6" onRetry={readOlder} />}</div>;
}

interface DialogProps {
  opened: Opened;
  go: (way: Way) => void;
  onClose: () => void;
}

/** The dialog that a row has opened. */
function Dialog({ opened, go, onClose }: DialogProps) {
  // It may have been answered meanwhile.
  const newest = receivedCheers.use(({ value }) =>
    'cheer' in opened ? value?.find(({ id }) => id === opened.cheer.id) : undefined,
  );
  const { wayTo } = useWays();
  const openGroup = (group: Id) => {
    onClose();
    go({ to: 'group', target: { group, at: 'members' } });
  };
  switch (opened.to) {
    case 'short':
      return <CheerReplay cheer={newest ?? opened.cheer} onClose={onClose} />;
    case 'full':
      return <CheerCourier cheer={newest ?? opened.cheer} onClose={onClose} />;
    case 'mail':
      return <MailCopyDialog id={opened.id} onClose={onClose} />;
    case 'report':
      return <ReportDialog groups={opened.groups} onOpenGroup={openGroup} onClose={onClose} />;
    case 'week':
      return (
        <WeekDialog
          groupId={opened.group}
          group={opened.name}
          week={opened.week}
          onOpenGroup={openGroup}
          onClose={onClose}
        />
      );
    case 'rest':
      return (
        <RestDialog
          stretch={opened.stretch}
          onGo={(leave) => {
            onClose();
            wayTo('timeoff')({ tab: 'irregular', leave }, HERE);
          }}
          onClose={onClose}
        />
      );
    default:
      return null;
  }
}
