/*
 * Draws the dialog that explains self-reported focus and lists the given groups, each with its
 * masked owner and a button that leads to it. It keeps no state: the groups come in ready read,
 * and both ways out, opening a group and closing, are handed to the caller.
 */
import type { Id } from '../../../../../shared/read';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { CloseButton } from '../../kit/CloseButton';
import { Icon } from '../../kit/Icon';
import { OriginDialog } from '../../kit/OriginDialog';
import { PrivateLine } from '../../kit/Private';
import type { ReportGroup } from './kinds';

interface ReportDialogProps {
  /**
   * May be empty: a sentence then says so above an empty list.
   */
  groups: readonly ReportGroup[];
  /**
   * Called with the id of the row. The dialog does not close itself here, so whoever passes this
   * decides whether it stays open.
   */
  onOpenGroup: (id: Id) => void;
  onClose: () => void;
}

/** Explains focus that the user reports themselves, and lists the groups that take it. */
export function ReportDialog({ groups, onOpenGroup, onClose }: ReportDialogProps) {
  const t = useT();
  // Serves twice, as the heading and as the name that a screen reader gives the dialog.
  const title = t('selfReport.info.title');
  return (
    <OriginDialog onClose={onClose} z={80} ariaLabel={title} className="told-dialog">
      {(close) => (
        <>
          <header>
            <Icon name="unsorted_bank" size={20} />
            <h2>{title}</h2>
            <CloseButton onClick={close} />
          </header>
          <p>{t('selfReport.info.what')}</p>
          <p>{t('selfReport.info.where')}</p>
          <h3>{t('selfReport.info.groupsTitle')}</h3>
          {groups.length === 0 && <p>{t('selfReport.info.none')}</p>}
          <ul>
            {groups.map(({ id, name, owner }) => (
              <li key={id}>
                <span className="cut">{name}</span>
                <PrivateLine className="chip" render={(p) => t('selfReport.info.owner', { name: p(owner) })} />
                <Button size="sm" onClick={() => onOpenGroup(id)}>
                  {t('weekly.viewGroup')}
                </Button>
              </li>
            ))}
          </ul>
        </>
      )}
    </OriginDialog>
  );
}
