/*
 * Lets an owner choose who takes over, lets a member leave, and passes a wish to delete on to
 * onDelete. Choosing and leaving run through the shared form under the names heir and danger, so
 * each error appears beside its own control. While that form is busy, all controls here are
 * disabled.
 */
import { useState } from 'react';
import { othersPetLook } from '../../../../../shared/pet/look';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Dropdown } from '../../kit/Dropdown';
import { useMask } from '../../kit/mask';
import { Remark } from '../../kit/Remark';
import { PetAvatar } from '../../pet/PetAvatar';
import { useOpenGroup } from '../detail/openGroup';
import { leaveGroup } from '../leaving';
import type { SettingsProps } from './drafts';

interface DangerProps extends Pick<SettingsProps, 'form'> {
  onDelete: () => void;
  /** The user is out of the group. */
  onLeft: () => void;
}

/** How a group loses its owner, or ends. */
export function Danger({ form, onDelete, onLeft }: DangerProps) {
  const t = useT();
  const mask = useMask();
  const { detail, takeFresh, back } = useOpenGroup();
  const { group, members } = detail;
  const userId = useTovrin((state) => state.account?.id);
  /** The choice of a moment ago. After that the service's own counts, also when it has refused. */
  const [chosen, choose] = useState<string>();
  // The present owner cannot be chosen as their own successor.
  const heirs = members.filter(({ isOwner }) => !isOwner);
  // Ids are compared as strings because the dropdown deals in strings. The automatic choice is an
  // empty string, which ?? keeps: with heir 7 saved, picking it gives '' and not '7', so no member
  // matches and the dropdown shows automatic at once.
  const heir = heirs.find(({ id }) => String(id) === (chosen ?? String(group.fallbackOwnerId)));

  const hand = async (value: string) => {
    // Finds the id in its original type again. The automatic choice matches no member and becomes
    // null.
    const id = heirs.find((member) => String(member.id) === value)?.id ?? null;
    choose(value);
    await form.run(async () => takeFresh(await window.api.groups.setFallbackOwner(group.id, id)), 'heir');
    // Has to follow the run: by then takeFresh has stored the new detail. Cleared earlier, the
    // dropdown would jump back to the old heir during the request.
    choose(undefined);
  };
  const leave = async () => {
    // The acting owner may be the heir.
    const next = heir?.id === userId ? undefined : heir?.id;
    // After a refusal the user stays here with the error; onLeft and back run only once leaving
    // has succeeded.
    if (!(await form.run(() => leaveGroup(group.id, next), 'danger'))) return;
    onLeft();
    back();
  };
  return (
    <>
      {group.isOwner && members.length > 1 && (
        <section>
          <h3>{t('groups.delegate')}</h3>
          <Dropdown
            ariaLabel={t('groups.delegate')}
            value={heir ? String(heir.id) : ''}
            disabled={form.busy}
            options={[
              { value: '', label: t('groups.delegateAuto') },
              ...heirs.map(({ id, name, pet }) => ({
                value: String(id),
                label: mask(name),
                preview: <PetAvatar pet={othersPetLook(pet)} size={20} />,
              })),
            ]}
            onChange={hand}
          />
          {form.said('heir') && <Remark tone="wrong">{form.said('heir')}</Remark>}
        </section>
      )}
      <Button disabled={form.busy} onClick={leave}>
        {t('groups.leave')}
      </Button>
      {group.canDeleteGroup && (
        <Button look="danger" disabled={form.busy} onClick={onDelete}>
          {t('groups.delete')}
        </Button>
      )}
      {form.said('danger') && <Remark tone="wrong">{form.said('danger')}</Remark>}
    </>
  );
}
