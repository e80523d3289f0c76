import { useT } from '../../../useT';
import { Question } from '../../kit/Question';
import type { Group } from '../group';
import { LeaveGroupText } from '../LeaveGroupText';

interface LeaveQuestionProps {
  group: Group;
  leave: () => void;
  onClose: () => void;
}

/** Its card goes while the service is asked: what comes of it is said in the list. */
export function LeaveQuestion({ group: { id, name }, leave, onClose }: LeaveQuestionProps) {
  const t = useT();
  return (
    <Question
      title={t('groups.leave')}
      yes={t('groups.leave')}
      no={t('groups.back')}
      danger
      z={60}
      onYes={leave}
      onClose={onClose}
    >
      <LeaveGroupText groupId={id} name={name} />
    </Question>
  );
}
