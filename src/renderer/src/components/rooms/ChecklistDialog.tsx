/*
 * Shows the plan and a second list in one dialog, with a segment to switch between them. The
 * chosen tab is local state, so a newly mounted dialog starts at the plan.
 */
import './rooms.css';
import { useState } from 'react';
import { useT } from '../../useT';
import { OriginDialog } from '../kit/OriginDialog';
import { Segment } from '../kit/Segment';
import { PlanTab } from './PlanTab';
import { TodayTab } from './TodayTab';

/**
 * The keys make up the type below, so another tab needs an entry here and an option in the
 * segment.
 */
const TABS = { plan: PlanTab, today: TodayTab } as const;
type Tab = keyof typeof TABS;

/** The plan for the user's time in the room: its order, what is done, and what else could be. */
export function ChecklistDialog({ onClose }: { onClose: () => void }) {
  const t = useT();
  const [tab, setTab] = useState<Tab>('plan');
  // A switch unmounts one tab and mounts the other, so neither keeps local state.
  const Shown = TABS[tab];
  const title = t('focus.checklist.title');
  return (
    <OriginDialog onClose={onClose} z={70} title={title} className="room-dialog session-plan">
      <Segment
        quiet
        label={title}
        value={tab}
        onChange={setTab}
        options={[
          { value: 'plan', label: t('focus.checklist.tabPlan') },
          { value: 'today', label: t('focus.checklist.tabToday') },
        ]}
      />
      <Shown />
    </OriginDialog>
  );
}
