/*
 * Two dialogs about one member: a question before they are removed, and their profile. Both work
 * on the open group through `useOpenGroup`: the removal hands the service's answer to `takeFresh`,
 * while a change in the profile calls `reread`.
 */
import type { GroupMember } from '../../../store/others/groupDetail';
import { useT } from '../../../useT';
import { PrivateLine } from '../../kit/Private';
import { Question } from '../../kit/Question';
import { ProfileDialog } from '../../social/profile/ProfileDialog';
import type { GroupDialogProps } from '../detail/dialogs';
import { useOpenGroup } from '../detail/openGroup';
import { useRun } from '../useRun';

/**
 * `takeFresh` is reached only after the service has answered, so a refused removal leaves the
 * shown group as it was and its error appears in the question.
 */
export function RemoveMember({ target: { id, name }, onClose }: GroupDialogProps<GroupMember>) {
  const t = useT();
  const { detail, takeFresh } = useOpenGroup();
  const { run, said } = useRun();
  return (
    <Question
      title={t('groups.remove')}
      yes={t('groups.remove')}
      no={t('groups.back')}
      danger
      z={60}
      error={said()}
      onYes={() => run(async () => takeFresh(await window.api.groups.removeMember(detail.group.id, id)))}
      onClose={onClose}
    >
      <PrivateLine render={(hidden) => t('groups.removeConfirm', { name: hidden(name) })} />
    </Question>
  );
}

export function MemberProfile({ target, onClose }: GroupDialogProps<GroupMember>) {
  const { reread } = useOpenGroup();
  return <ProfileDialog userId={target.id} seed={target} onClose={onClose} onChanged={reread} />;
}
