import { type FormEvent, useId, useState } from 'react';
import { type GroupRoom, roomsOf } from '../../../store/others/groupRooms';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { OriginDialog } from '../../kit/OriginDialog';
import { Remark } from '../../kit/Remark';
import { Segment } from '../../kit/Segment';
import { Stepper } from '../../kit/Stepper';
import { TextField } from '../../kit/TextField';
import type { GroupDialogProps } from '../detail/dialogs';
import { useOpenGroup } from '../detail/openGroup';
import { useRun } from '../useRun';

export const SESSION_NAME_MAX = 60;
const STEP = 5;
const [LEAST, USUAL, MOST] = [15, 25, 90];

/** Only who owns the group makes timeless ones. */
export function CreateSession({ onClose }: GroupDialogProps) {
  const t = useT();
  const { id: groupId } = useOpenGroup().detail.group;
  const form = useId();
  const reading = roomsOf(groupId);
  const isOwner = reading.use((state) => state.value?.isOwner);
  const [kind, setKind] = useState<GroupRoom['kind']>('timed');
  const [name, setName] = useState('');
  const [minutes, setMinutes] = useState(USUAL);
  const { run, busy, said } = useRun({ fields: ['name'] });
  const create = (close: () => void) => async (event: FormEvent) => {
    event.preventDefault();
    if (!name.trim()) return;
    const room = { kind, name: name.trim(), ...(kind === 'timed' && { minutes }) };
    if (!(await run(() => window.api.groups.createRoom(groupId, room)))) return;
    void reading.refresh();
    close();
  };
  const title = t('groups.session.createTitle');
  return (
    <OriginDialog onClose={onClose} z={60} title={title}>
      {(close) => (
        <>
          <form id={form} className="session-form" onSubmit={create(close)}>
            {isOwner && (
              <Segment
                wide
                label={title}
                value={kind}
                options={(['timed', 'timeless'] as const).map((value) => ({
                  value,
                  label: t(`groups.session.kind.${value}`),
                }))}
                onChange={setKind}
              />
            )}
            <TextField
              label={t('groups.session.namePlaceholder')}
              value={name}
              onChange={setName}
              maxLength={SESSION_NAME_MAX}
              error={said('name')}
              autoFocus
              autoComplete="off"
            />
            {kind === 'timed' && (
              <div className="session-length">
                <Stepper
                  look="soft"
                  words="common"
                  value={minutes / STEP}
                  min={LEAST / STEP}
                  max={MOST / STEP}
                  onChange={(steps) => setMinutes(steps * STEP)}
                >
                  {t('unit.mShort', { n: minutes })}
                </Stepper>
                <small>{t('groups.session.range')}</small>
              </div>
            )}
            {said() && <Remark tone="wrong">{said()}</Remark>}
          </form>
          <footer>
            <Button look="bare" onClick={close}>
              {t('groups.cancel')}
            </Button>
            <Button type="submit" form={form} look="main" busy={busy} disabled={!name.trim()}>
              {t('groups.session.create')}
            </Button>
          </footer>
        </>
      )}
    </OriginDialog>
  );
}
