/*
 * Shows the open group's sky and leads from there to the sessions tab.
 */
import { GroupSkyPanel } from '../../sky/shared/GroupSkyPanel';
import { useOpenGroup } from './openGroup';

export function GroupSky() {
  const { detail, toTab } = useOpenGroup();
  return <GroupSkyPanel group={detail.group} onOpenSessions={() => toTab('sessions')} />;
}
