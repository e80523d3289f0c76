/*
 * Reads one group and shares it, with what can be done on its page, through OpenGroupContext with
 * the head, cards, tabs and dialogs. A card opens a dialog by calling wayTo with a name and then a
 * target; that lands in the state here, and the name picks the component from DIALOGS. The tab on
 * show and the ways out belong to the parent and are only passed on. Nothing is drawn until the
 * detail is there.
 */
import { Suspense, useEffect, useMemo, useRef, useState } from 'react';
import type { Id } from '../../../../../shared/read';
import { GROUP_TABS, type GroupTab } from '../../../../../shared/stories/destinations';
import { useTovrin } from '../../../store/index';
import { detailOf, manages, rereadDetail } from '../../../store/others/groupDetail';
import type { GroupTarget } from '../../../store/places';
import { useFresh } from '../../../store/reading';
import { useT } from '../../../useT';
import { useBackHandler } from '../../kit/backHandler';
import { Segment } from '../../kit/Segment';
import { TabSwitch } from '../../kit/TabSwitch';
import type { DialogName } from './dialogs';
import { GroupDetailCoach } from './GroupDetailCoach';
import { Head, type Refreshing } from './Head';
import { type OpenGroup, OpenGroupContext } from './openGroup';
import { DIALOGS, HEAD, TABS } from './table';
import { useSeat } from './useSeat';

interface GroupPageProps extends Pick<OpenGroup, 'takeFresh' | 'back' | 'toFocus'> {
  id: Id;
  /** Where the user was led to. */
  target?: GroupTarget;
  tab: GroupTab;
  onTab: (tab: GroupTab) => void;
  refreshing: Refreshing;
  /** It plays its way out. */
  leaving: boolean;
  /** The service does not show it to the user any more. */
  onRefused: (error: unknown) => void;
}

/** A group from inside. */
export function GroupPage({ id, target, tab, onTab, refreshing, leaving, onRefused, ...ways }: GroupPageProps) {
  const t = useT();
  const reading = detailOf(id);
  // Coming and going is told live; a focus alone is not.
  useFresh(
    reading,
    useTovrin((state) => state.roomsPulse),
  );
  const { value: detail, failed, error } = reading.use();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each failure is told once.
  useEffect(() => {
    // The effect does not depend on onRefused, so a new function from the parent does not tell the
    // same failure again.
    if (failed) onRefused(error);
  }, [failed, error]);
  const userId = useTovrin((state) => state.account?.id);
  const isManager = detail !== undefined && manages(detail.group, userId);
  // The starting value counts on the first render alone, so the settings open by themselves only
  // if the detail is already in hand then and the user manages the group.
  const [dialog, setDialog] = useState<{ name: DialogName; target: unknown; nth: number } | undefined>(
    target?.invite && isManager ? { name: 'settings', target: 'general', nth: 0 } : undefined,
  );
  // Held as state so that it can be forgotten once shown; isLed reads the target itself and stays
  // true after that.
  const [badge, setBadge] = useState(target?.badge);
  const isLed = Boolean(target?.badge || target?.invite);
  useSeat(id, detail?.group.name ?? '');
  useBackHandler(true, ways.back);
  const page = useRef<HTMLElement>(null);
  useEffect(() => {
    page.current?.closest('.page-scroller')?.scrollTo({ top: 0 });
    // The article can take focus because of its tabIndex of -1; preventScroll keeps the focus from
    // moving the page that was just put at its top.
    page.current?.focus({ preventScroll: true });
  }, []);

  // The parent's functions are looked up here at the moment of the call. The shared value
  // therefore need not change when they do, which would draw every reader of the context again,
  // and still no outdated one is called.
  const latest = { ...ways, onTab };
  const kept = useRef(latest);
  kept.current = latest;
  const open = useMemo<OpenGroup | null>(
    () =>
      detail
        ? {
            detail,
            isManager,
            isLed,
            badge,
            takeFresh: (answer) => kept.current.takeFresh(answer),
            reread: () => rereadDetail(id),
            toTab: (next) => kept.current.onTab(next),
            // The number grows when one dialog replaces another: the first gets 1, one opened over
            // it 2. As it is the key, the second mounts with state of its own, even under the same
            // name.
            wayTo: (name) => (to) => setDialog((before) => ({ name, target: to, nth: (before?.nth ?? 0) + 1 })),
            forgetBadge: () => setBadge(undefined),
            // The answer to a leave may come when another page is open.
            back: () => page.current && kept.current.back(),
            toFocus: () => kept.current.toFocus(),
          }
        : null,
    [detail, isManager, isLed, badge, id],
  );
  // Has to stay below the hooks, which must run in the same order on each render.
  if (!open) return null;
  const Tab = TABS[tab];
  // The compiler cannot match a name held in state with its target, so the cast settles on one
  // signature; the typing of wayTo is what keeps the two together. A late onClose of a replaced
  // dialog changes nothing, since it clears the state only if that still holds the same object.
  const Dialog = dialog && (DIALOGS[dialog.name] as (typeof DIALOGS)['leave']);
  return (
    <OpenGroupContext value={open}>
      <article
        ref={page}
        className={`group ${leaving ? 'is-leaving' : ''}`}
        aria-label={open.detail.group.name}
        tabIndex={-1}
      >
        <Head refreshing={refreshing} />
        {HEAD.map((Card, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes.
          <Card key={at} />
        ))}
        <div className="group-tabs" data-grouptour="tabs">
          <Segment
            quiet
            label={open.detail.group.name}
            value={tab}
            options={GROUP_TABS.map((value) => ({
              value,
              label: t(`groups.tab.${value}`),
              'data-tour': `group-${value}`,
            }))}
            onChange={onTab}
          />
        </div>
        <TabSwitch activeKey={tab} order={GROUP_TABS}>
          <Suspense>
            <Tab />
          </Suspense>
        </TabSwitch>
      </article>
      {!leaving && <GroupDetailCoach />}
      {Dialog && (
        <Suspense>
          <Dialog
            // One that is opened again while it still folds away must not go with it.
            key={dialog.nth}
            target={dialog.target as undefined}
            onClose={() => setDialog((now) => (now === dialog ? undefined : now))}
          />
        </Suspense>
      )}
    </OpenGroupContext>
  );
}
