import { useT } from '../../../useT';
import { Question } from '../../kit/Question';
import { LeaveGroupText } from '../LeaveGroupText';
import { leaveGroup } from '../leaving';
import { useRun } from '../useRun';
import type { GroupDialogProps } from './dialogs';
import { useOpenGroup } from './openGroup';

/** Who runs the group leaves it in the settings, where they say who gets it. */
export function LeaveDialog({ onClose }: GroupDialogProps) {
  const t = useT();
  const { detail, back } = useOpenGroup();
  const { run, said } = useRun();
  const { id, name } = detail.group;
  const leave = async () => {
    const left = await run(() => leaveGroup(id));
    if (left) back();
    return left;
  };
  return (
    <Question
      title={t('groups.leave')}
      yes={t('groups.leave')}
      no={t('groups.back')}
      danger
      z={60}
      error={said()}
      onYes={leave}
      onClose={onClose}
    >
      <LeaveGroupText groupId={id} name={name} />
    </Question>
  );
}
