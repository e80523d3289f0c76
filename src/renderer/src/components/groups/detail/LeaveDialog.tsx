import { LeaveQuestion } from '../LeaveQuestion';
import { leaveGroup } from '../leaving';
import { useRun } from '../useRun';
import type { GroupDialogProps } from './dialogs';
import { useOpenGroup } from './openGroup';

/** The owner of a group leaves it in the settings, where they name the next one. */
export function LeaveDialog({ onClose }: GroupDialogProps) {
  const { detail, back } = useOpenGroup();
  const { run, said } = useRun();
  const leave = async () => {
    const left = await run(() => leaveGroup(detail.group.id));
    if (left) back();
    return left;
  };
  return <LeaveQuestion group={detail.group} error={said()} leave={leave} onClose={onClose} />;
}
