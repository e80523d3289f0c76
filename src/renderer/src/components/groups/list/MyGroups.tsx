/*
 * Shows the user's own groups from the shared store, filtered and sorted on the client by an order
 * that is kept under its own key. Each card offers to open or leave its group. Leaving is split in
 * two: the parent list first asks the user, and the callback handed to it then fades the card and
 * calls the service. Offline, the cards stay readable while their buttons are disabled.
 */
import { useEffect, useState } from 'react';
import type { Group } from '../../../store/others/group';
import { groups, groupsAreFresh, rereadGroups } from '../../../store/others/groups';
import { REFRESH_MS, useFresh } from '../../../store/reading';
import { useT } from '../../../useT';
import { ApiErrorNotice } from '../../kit/ApiErrorNotice';
import { Button } from '../../kit/Button';
import { Dropdown } from '../../kit/Dropdown';
import { Refresh } from '../../kit/Refresh';
import { SkeletonRows } from '../../kit/Skeleton';
import { useFadeThenRemove } from '../../kit/useLeaving';
import { useLong } from '../../kit/useLong';
import { useReflow } from '../../kit/useReflow';
import { leaveGroup } from '../leaving';
import { useKept } from '../useKept';
import { DirectionButton } from './DirectionButton';
import { GroupCard } from './GroupCard';
import type { ListProps } from './GroupLists';
import { Hillock } from './Hillock';
import { filterSortMine, MINE_ORDER, MINE_SORTS, type MineOrder, type MineSort } from './order';

/**
 * Defined outside the component so that useFresh gets the same object at each render.
 */
const FRESH = { refresh: rereadGroups, isFresh: groupsAreFresh };

export function MyGroups({ page, show, opening, onLeave }: ListProps) {
  const t = useT();
  useFresh(FRESH, undefined, REFRESH_MS);
  const { value: known, failed, error } = groups.use();
  // Survives in useKept rather than in plain state; MINE_ORDER is the starting value.
  const [order, setOrder] = useKept('mine', MINE_ORDER);
  // Set by useFadeThenRemove through setBusy. It disables Leave on all cards at once, while View
  // stays usable.
  const [busy, setBusy] = useState(false);
  const { removing, fadeThenRemove, prune } = useFadeThenRemove(setBusy);
  const row = useReflow();
  // Hands over the ids of the whole known list, not of the filtered one: a group hidden by the
  // filter still exists. Before the first answer there is no list to compare with, so nothing is
  // pruned.
  useEffect(() => {
    if (known) prune(known.map(({ id }) => String(id)));
  }, [known, prune]);
  // Stays undefined until the list is known. That keeps two empty cases apart below: no groups at
  // all brings the hill, while groups that the filter hides bring a line about the filter.
  const shown = known && filterSortMine(known, order, t.lang);
  const change = (changed: Partial<MineOrder>) => setOrder({ ...order, ...changed });
  // Called with a group, it asks nothing of the service yet; it returns the function that runs
  // once the user has said yes. Offline, an empty task goes through page.run, so leaveGroup isn't
  // called and the card doesn't fade.
  const leave =
    ({ id }: Group) =>
    () =>
      page.offline
        ? void page.run(() => undefined)
        : fadeThenRemove(
            String(id),
            () => leaveGroup(id),
            async () => undefined,
            page.refuse,
          );
  return (
    <>
      <div className="groups-tools">
        {known && known.length > 0 && (
          <>
            <Dropdown
              size="sm"
              ariaLabel={t('groups.visibility')}
              value={order.show}
              options={[
                { value: 'all', label: t('groups.filter.all') },
                { value: 'public', label: t('groups.visibility.public') },
                { value: 'private', label: t('groups.visibility.private') },
              ]}
              onChange={(show) => change({ show: show as MineOrder['show'] })}
            />
            <Dropdown
              size="sm"
              ariaLabel={t('groups.discover.sortBy')}
              value={order.sort}
              options={MINE_SORTS.map((value) => ({
                value,
                label: value === 'members' ? t('groups.session.sort.members') : t(`groups.sort.${value}`),
              }))}
              onChange={(sort) => change({ sort: sort as MineSort })}
            />
            <DirectionButton dir={order.dir} onChange={(dir) => change({ dir })} />
          </>
        )}
        <Refresh className="groups-refresh" refresh={rereadGroups} disabled={page.offline} />
      </div>
      {!known && (failed ? <ApiErrorNotice error={error} onRetry={rereadGroups} /> : <Waiting />)}
      {known?.length === 0 && (
        <div className="groups-none">
          <Hillock />
          <p>{t('groups.none')}</p>
        </div>
      )}
      {known && known.length > 0 && shown?.length === 0 && <p className="groups-empty">{t('groups.filter.none')}</p>}
      <ul className="group-cards">
        {shown?.map((group) => {
          // The text form is what prune, fadeThenRemove and removing work with, so the row must
          // look itself up by it. The callbacks to the parent get the id as it is.
          const id = String(group.id);
          return (
            <GroupCard
              key={id}
              rowRef={row(id)}
              data={group}
              hideLive={page.offline}
              removing={removing.has(id)}
              onOpen={page.offline ? undefined : () => show(group.id)}
              actions={
                <>
                  <Button
                    size="sm"
                    look={group.focusing > 0 ? undefined : 'bare'}
                    aria-label={`${t('groups.view')}: ${group.name}`}
                    busy={opening === group.id}
                    disabled={page.offline}
                    onClick={() => show(group.id)}
                  >
                    {t('groups.view')}
                  </Button>
                  <Button
                    size="sm"
                    look="bare"
                    aria-label={`${t('groups.leave')}: ${group.name}`}
                    disabled={page.offline || busy}
                    onClick={() => onLeave(group, leave(group))}
                  >
                    {t('groups.leave')}
                  </Button>
                </>
              }
            />
          );
        })}
      </ul>
    </>
  );
}

/**
 * Renders nothing while useLong is false, so the placeholder rows wait for it.
 */
const Waiting = () => useLong() && <SkeletonRows count={2} height={92} gap={6} />;
