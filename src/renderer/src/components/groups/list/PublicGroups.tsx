/*
 * Lets the user search, sort and page through public groups, look into one and join or leave it.
 * The kept query drives everything: the tools change it, useDiscover asks the service for it, and
 * the answer fills the cards and the paging. Members get buttons to view and leave, others to
 * preview and join. Both ways of joining end in the parent's enter, which opens the group.
 */
import { type FormEvent, useEffect, useMemo, useState } from 'react';
import { useTovrin } from '../../../store/index';
import type { Group } from '../../../store/others/group';
import { useT } from '../../../useT';
import { ApiErrorNotice } from '../../kit/ApiErrorNotice';
import { Button } from '../../kit/Button';
import { Dropdown } from '../../kit/Dropdown';
import { Icon } from '../../kit/Icon';
import { IconButton } from '../../kit/IconButton';
import { SkeletonRows } from '../../kit/Skeleton';
import { TextField } from '../../kit/TextField';
import { useLong } from '../../kit/useLong';
import { leaveGroup } from '../leaving';
import { regionOptions } from '../regions';
import { useKept } from '../useKept';
import { DirectionButton } from './DirectionButton';
import { DISCOVER, type DiscoverQuery, PAGE_SIZES, PUBLIC_SORTS, useDiscover } from './discover';
import { GroupCard } from './GroupCard';
import type { ListProps } from './GroupLists';
import { PublicGroupDialog } from './PublicGroupDialog';

/**
 * How long the refresh button stays disabled after a press: 8 seconds.
 */
const REST_MS = 8000;

/** Groups that anybody can find and join. */
export function PublicGroups({ page, show, opening, enter, onLeave }: ListProps) {
  const t = useT();
  const [query, setQuery] = useKept('discover', DISCOVER);
  // The answer and the query it belongs to come together. While a new query is under way, the old
  // page stays on screen and is marked busy because `of` is still the earlier query object.
  const { page: found, of, error, load } = useDiscover(query);
  // Holds the group as it was when its card was pressed, so a reload of the list doesn't alter an
  // open dialog.
  const [previewed, look] = useState<Group>();
  // The order of the spreads matters: page 1 comes before the change, so a new filter starts at
  // the first page unless the change names one. On page 4, a new search text leads to page 1,
  // while { page: 5 } leads to 5.
  const change = (changed: Partial<DiscoverQuery>) => setQuery({ ...query, page: 1, ...changed });
  // Swallows a failure, so that the load chained after it runs in either case.
  const forget = () => window.api.social.invalidate(['discover:']).catch(() => undefined);
  const leave = ({ id }: Group) =>
    page.run(async () => {
      // Leaving has to succeed before the list is read again; if it throws, the load is skipped
      // and the error goes to page.run.
      await leaveGroup(id);
      await load();
    });

  const actions = (group: Group) => {
    // The extra props are spread last so they can override the defaults. Join passes look:
    // undefined to replace the bare look.
    const button = (text: string, onClick: () => void, more: object = {}) => (
      <Button size="sm" look="bare" aria-label={`${text}: ${group.name}`} onClick={onClick} {...more}>
        {text}
      </Button>
    );
    // Membership is as the loaded page tells it, so these buttons change after the list has been
    // read again.
    if (group.isMember) {
      return (
        <>
          {button(t('groups.view'), () => show(group.id), { busy: opening === group.id })}
          {button(t('groups.leave'), () => onLeave(group, () => void leave(group)), { disabled: page.busy })}
        </>
      );
    }
    const full = group.members >= group.cap;
    // The request is passed as a function, leaving it to enter when to start it.
    const join = () => page.run(() => enter(() => window.api.groups.joinPublic(group.id)));
    return (
      <>
        {button(t('groups.view'), () => look(group))}
        {button(t(full ? 'groups.discover.full' : 'groups.discover.join'), join, {
          look: undefined,
          disabled: page.busy || full,
        })}
      </>
    );
  };
  return (
    <>
      <Search
        query={query}
        onSearch={(q) => change({ q })}
        offline={page.offline}
        onRefresh={() => forget().then(load)}
      />
      <Order query={query} onChange={change} />
      {!found && (error === undefined ? <Waiting /> : <ApiErrorNotice error={error} onRetry={load} />)}
      {found?.groups.length === 0 && <p className="groups-empty">{t('groups.discover.none')}</p>}
      {found && found.groups.length > 0 && (
        // Each page is read from its top.
        <ul key={found.page} className="group-cards is-boxed" aria-busy={of !== query}>
          {found.groups.map((group) => (
            <GroupCard
              key={group.id}
              data={group}
              actions={actions(group)}
              onOpen={() => (group.isMember ? show(group.id) : look(group))}
            />
          ))}
        </ul>
      )}
      {found && found.totalPages > 1 && (
        <nav className="groups-paging">
          <IconButton
            icon="chevron_left"
            label={t('music.prev')}
            disabled={found.page <= 1}
            onClick={() => change({ page: Math.max(1, found.page - 1) })}
          />
          <span aria-live="polite">{t('groups.discover.pageOf', { page: found.page, total: found.totalPages })}</span>
          <IconButton
            icon="chevron_right"
            label={t('music.next')}
            disabled={found.page >= found.totalPages}
            onClick={() => change({ page: Math.min(found.totalPages, found.page + 1) })}
          />
        </nav>
      )}
      {previewed && (
        <PublicGroupDialog
          card={previewed}
          onClose={() => look(undefined)}
          onJoined={(answer) => {
            // Unmounts the dialog before the group is entered.
            look(undefined);
            // The dialog has already joined. Wrapping its answer in a function fits what enter
            // expects without sending a second join.
            void enter(async () => answer);
          }}
        />
      )}
    </>
  );
}

/**
 * A single placeholder card, held back until useLong is true.
 */
const Waiting = () => useLong() && <SkeletonRows count={1} height={92} />;

interface SearchProps {
  query: DiscoverQuery;
  onSearch: (text: string) => void;
  offline: boolean;
  onRefresh: () => void;
}

/**
 * Typing changes just the draft; the service is asked when the form is submitted. The refresh
 * button works on the query in force and ignores text that hasn't been submitted.
 */
function Search({ query, onSearch, offline, onRefresh }: SearchProps) {
  const t = useT();
  // Takes the kept search text at mount. Later changes of the query, such as turning a page, leave
  // the typed text alone.
  const [draft, setDraft] = useState(query.q);
  const [rests, setRests] = useState(false);
  useEffect(() => {
    if (!rests) return;
    // The third argument is what the timer passes to setRests, so the rest ends with false. The
    // cleanup drops the timer if the tab is left before that.
    const timer = setTimeout(setRests, REST_MS, false);
    return () => clearTimeout(timer);
  }, [rests]);
  const search = (event: FormEvent) => {
    // Without this the browser would submit the form itself and navigate away from the page.
    event.preventDefault();
    if (!offline) onSearch(draft);
  };
  return (
    <form className="field-line groups-search" onSubmit={search}>
      <TextField
        label={t('groups.discover.search')}
        value={draft}
        onChange={setDraft}
        start={<Icon name="search" size={16} />}
        disabled={offline}
        autoComplete="off"
      />
      <Button type="submit" disabled={offline}>
        {t('groups.discover.go')}
      </Button>
      <IconButton
        icon="refresh"
        label={t('groups.discover.refresh')}
        disabled={rests || offline}
        onClick={() => {
          // Starts the rest at the press, not at the answer, so a slow reading doesn't lengthen
          // it.
          setRests(true);
          onRefresh();
        }}
      />
    </form>
  );
}

interface OrderProps {
  query: DiscoverQuery;
  onChange: (changed: Partial<DiscoverQuery>) => void;
}

/**
 * Region, sort and page size send just their own field, which takes the user back to page 1.
 * Direction sends the current page along and so stays there. The dropdown deals in strings, hence
 * the conversion of the page size both ways.
 */
function Order({ query, onChange }: OrderProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const regions = useMemo(() => regionOptions(t, lang), [t, lang]);
  return (
    <div className="groups-tools">
      <Dropdown
        size="sm"
        className={query.region === 'global' ? '' : 'is-set'}
        ariaLabel={t('groups.region')}
        value={query.region}
        options={regions}
        onChange={(region) => onChange({ region })}
      />
      <Dropdown
        size="sm"
        ariaLabel={t('groups.discover.sortBy')}
        value={query.sort}
        options={PUBLIC_SORTS.map((value) => ({ value, label: t(`groups.discover.sort.${value}`) }))}
        onChange={(sort) => onChange({ sort: sort as DiscoverQuery['sort'] })}
      />
      <DirectionButton dir={query.dir} onChange={(dir) => onChange({ dir, page: query.page })} />
      <span className="groups-size">
        {t('groups.discover.perPage')}
        <Dropdown
          size="sm"
          ariaLabel={t('groups.discover.perPage')}
          value={String(query.perPage)}
          options={PAGE_SIZES.map((size) => ({ value: String(size), label: String(size) }))}
          onChange={(size) => onChange({ perPage: Number(size) })}
        />
      </span>
    </div>
  );
}
