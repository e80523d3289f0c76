import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Icon } from '../../kit/Icon';
import { OriginDialog } from '../../kit/OriginDialog';

/** The facts that anybody may know of a public group. */
export interface GroupCard {
  readonly name: string;
  readonly members: number;
  readonly cap: number;
  readonly online: number;
  /** In minutes; 0 without one. */
  readonly goalDaily: number;
}

/** Shows the group that the user was invited to. */
export function GroupCardDialog({ card, onClose }: { card: GroupCard; onClose: () => void }) {
  const t = useT();
  const { name, members, cap, online, goalDaily } = card;
  const goal = goalDaily % 60 === 0 ? t('unit.hShort', { n: goalDaily / 60 }) : t('unit.mShort', { n: goalDaily });
  const figures = [
    [t('groups.preview.members'), `${members}/${cap}`],
    [t('groups.preview.online'), online],
    [t('groups.preview.dailyGoal'), goalDaily > 0 ? goal : '—'],
  ];
  return (
    <OriginDialog onClose={onClose} z={80} ariaLabel={name} className="told-dialog">
      {(close) => (
        <>
          <header>
            <span className="notice-sign">
              <Icon name="groups" size={18} />
            </span>
            <div>
              <h2 className="cut">{name}</h2>
              <small className="text-success">
                {t('groups.visibility.public')} · {t('groups.invite.studyGroupWord')}
              </small>
            </div>
          </header>
          <dl>
            {figures.map(([label, value]) => (
              <div key={label}>
                <dd>{value}</dd>
                <dt>{label}</dt>
              </div>
            ))}
          </dl>
          <p>{t('groups.preview.hint')}</p>
          <footer>
            <Button className="flex-1" onClick={close}>
              {t('common.close')}
            </Button>
          </footer>
        </>
      )}
    </OriginDialog>
  );
}
