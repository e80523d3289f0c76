import { useEffect, useRef, useState } from 'react';
import type { Id } from '../../../../../shared/read';
import type { Group } from '../../../store/others/group';
import { groups } from '../../../store/others/groups';
import { useT } from '../../../useT';
import { Segment } from '../../kit/Segment';
import { TabSwitch } from '../../kit/TabSwitch';
import { LeaveQuestion } from '../LeaveQuestion';
import { useKept } from '../useKept';
import type { Run } from '../useRun';
import { Found } from './Found';
import { MyGroups } from './MyGroups';
import { PublicGroups } from './PublicGroups';
import type { Founding } from './useFounding';

const LISTS = ['mine', 'public'] as const;

export interface ListProps {
  /** Does what the user asks, and says above the lists why not. */
  page: Run;
  /** Opens a group that the user is in. */
  show: (id: Id) => void;
  /** The one that is on its way. */
  opening?: Id;
  /** Enters the group that the service answers with. */
  enter: (join: () => Promise<unknown>) => Promise<void>;
  /** Asks whether to leave it. */
  onLeave: (group: Group, leave: () => void) => void;
}

interface GroupListsProps extends Omit<ListProps, 'onLeave'> {
  founding: Founding;
  /** The group that the user comes back from. */
  from?: Id;
}

/** The user's own groups, and those that anybody can join. */
export function GroupLists({ founding, from, ...list }: GroupListsProps) {
  const t = useT();
  const [tab, setTab] = useKept<(typeof LISTS)[number]>('list', 'mine');
  const [asked, ask] = useState<{ group: Group; leave: () => void }>();
  const { value, failed } = groups.use();
  const hasNone = value ? value.length === 0 : failed;
  const props = { ...list, onLeave: (group: Group, leave: () => void) => ask({ group, leave }) };
  const page = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const card = page.current?.querySelector(`[data-group="${CSS.escape(String(from))}"] .group-name`);
    if (card instanceof HTMLElement) card.focus();
  }, [from]);
  return (
    <div ref={page} className="groups">
      {hasNone && (
        <section className="groups-start">
          <Found founding={founding} />
        </section>
      )}
      <Segment
        quiet
        label={t('groups.title')}
        value={tab}
        options={LISTS.map((value) => ({ value, label: t(`groups.tabs.${value}`) }))}
        onChange={setTab}
      />
      <TabSwitch activeKey={tab} order={LISTS}>
        {tab === 'mine' ? <MyGroups {...props} /> : <PublicGroups {...props} />}
      </TabSwitch>
      {/* Its card goes while the service is asked: what comes of it is said in the list. */}
      {asked && <LeaveQuestion {...asked} onClose={() => ask(undefined)} />}
    </div>
  );
}
