import { useEffect, useRef, useState } from 'react';
import type { Id } from '../../../../shared/read';
import { type GroupTab, pickStoryGroup } from '../../../../shared/stories/destinations';
import { useTovrin } from '../../store/index';
import { detailOf, readDetail } from '../../store/others/groupDetail';
import { findGroup, groups, loseGroup, rereadGroups } from '../../store/others/groups';
import type { GroupTarget } from '../../store/places';
import { scopeChanges } from '../../sync/scope';
import { useT } from '../../useT';
import { reducedMotion } from '../kit/motion';
import { Remark } from '../kit/Remark';
import { useToast } from '../kit/toasts';
import { type SocialTabProps, useWays } from '../panel/ways';
import { GroupPage } from './detail/GroupPage';
import { useRefreshing } from './detail/useRefreshing';
import { GroupsCoach } from './GroupsCoach';
import { groupGoneFromError } from './gone';
import { isParting } from './leaving';
import { FoundDialog } from './list/Found';
import { GroupLists } from './list/GroupLists';
import { useFounding } from './list/useFounding';
import { KeptContext } from './useKept';
import { useRun } from './useRun';

const LEAVE_MS = 160;
const SAID_MS = 5000;

/** Where a story leads that cannot know the user's groups. */
async function firstGroup(target?: GroupTarget): Promise<Id | undefined> {
  const all = groups.isFresh() ? groups.use.getState().value : await groups.read();
  return pickStoryGroup(all ?? [], target?.invite ? 'invite' : target?.at);
}

interface Opened {
  id: Id;
  /** Another one each time that it is opened: a user who is led to it again gets there again. */
  nth: number;
  target?: GroupTarget;
  /** It plays its way out. */
  leaving?: true;
}

/** The user's study groups and the public ones, or one of them from inside. */
export function GroupsView({ adding, onAdded, scrollTo, resets, onClose }: SocialTabProps) {
  const t = useT();
  const toast = useToast();
  const { showTab } = useWays();
  const [user] = useState(scopeChanges);
  const [kept] = useState(() => new Map<string, unknown>());
  const [opened, setOpened] = useState<Opened>();
  const [tab, setTab] = useState<GroupTab>('members');
  const [opening, setOpening] = useState<Id>();
  /** The keyboard goes on from the group that the user comes back from. */
  const from = useRef<Id>(undefined);
  const page = useRun({ fades: true });
  const refreshing = useRefreshing(opened?.id);
  const last = useRef(0);

  const takeFresh = (answer: unknown) => {
    const detail = readDetail(answer);
    if (!detail || scopeChanges() !== user) return undefined;
    detailOf(detail.group.id).take(detail);
    return detail;
  };
  /** Only the group that the user opened, founded or joined last opens, however long the others take. */
  const open = async (ask: () => Promise<Id | undefined>, target?: GroupTarget): Promise<void> => {
    last.current += 1;
    const nth = last.current;
    const id = await ask();
    if (id === undefined || nth !== last.current) return;
    if (target) setTab(target.at);
    from.current = id;
    setOpened({ id, nth, target });
  };
  const show = (id: Id | undefined, target?: GroupTarget) => {
    setOpening(id);
    const ask = async () => {
      const found = id ?? (await firstGroup(target));
      if (found === undefined) return undefined;
      const reading = detailOf(found);
      if (!reading.isFresh()) await reading.read();
      return found;
    };
    open(ask, target)
      .catch((error) => {
        page.refuse(error);
        if (groupGoneFromError(error)) void rereadGroups();
      })
      .finally(() => setOpening((now) => (now === id ? undefined : now)));
  };
  /** Enters a group that the user is in from now on; `join` answers with it. */
  const enter = (join: () => Promise<unknown>) =>
    open(async () => {
      const detail = takeFresh(await join());
      if (!detail) return undefined;
      findGroup(detail.group.id);
      return detail.group.id;
    });

  const back = () => {
    if (!opened || opened.leaving) return;
    if (opened.target?.fromStory) return onClose();
    void rereadGroups();
    if (reducedMotion()) return setOpened(undefined);
    setOpened({ ...opened, leaving: true });
  };
  const { leaving } = opened ?? {};
  useEffect(() => {
    if (!leaving) return;
    const timer = setTimeout(setOpened, LEAVE_MS);
    return () => clearTimeout(timer);
  }, [leaving]);

  const lose = (id: Id, why: 'removed' | 'deleted', name: string) => {
    if (isParting(id) || opened?.id !== id) return;
    // A user on the way out may have left by themselves, and one in its session has just been told.
    const knows = opened.leaving || Date.now() - useTovrin.getState().sessionGoneAt < SAID_MS;
    if (why === 'removed' && !knows) {
      const group = name || detailOf(id).use.getState().value?.group.name || '';
      toast(t('groups.removedFromGroup', { group }), 'info');
    }
    last.current += 1;
    setOpened(undefined);
  };
  const gone = useTovrin((state) => state.groupGone);
  const heard = useRef(gone);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each is heard once.
  useEffect(() => {
    if (!gone || gone.seq === heard.current?.seq) return;
    heard.current = gone;
    lose(gone.id, gone.why, gone.name);
  }, [gone]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each time that the user is led to a group.
  useEffect(() => {
    if (scrollTo) show(scrollTo.group, scrollTo);
  }, [scrollTo]);
  const reset = useRef(resets);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each press.
  useEffect(() => {
    if (reset.current === resets) return;
    reset.current = resets;
    back();
  }, [resets]);

  const { value: known, failed: listFailed } = groups.use();
  const founding = useFounding({ enter, onDone: onAdded });
  return (
    <KeptContext value={kept}>
      {page.said() && <Remark tone="wrong">{page.said()}</Remark>}
      {opened ? (
        <GroupPage
          key={opened.nth}
          id={opened.id}
          target={opened.target}
          {...{ tab, refreshing, takeFresh, back }}
          leaving={leaving === true}
          onTab={setTab}
          toFocus={() => showTab('focus')}
          onRefused={(error) => {
            const why = groupGoneFromError(error);
            if (!why) return;
            loseGroup(opened.id);
            lose(opened.id, why, '');
          }}
        />
      ) : (
        <GroupLists from={from.current} {...{ page, show, opening, enter, founding }} />
      )}
      {adding && <FoundDialog founding={founding} onClose={onAdded} />}
      {!opened && !adding && (known || listFailed) && <GroupsCoach hasNone={!known?.length} />}
    </KeptContext>
  );
}
