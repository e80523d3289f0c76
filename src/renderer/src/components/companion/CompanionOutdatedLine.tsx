import { sentences } from '../../../../shared/joined';
import { useT } from '../../useT';
import { useUpdateStatus } from '../global/clientCompat';
import { useOutdated } from '../global/useOutdated';
import { Button } from '../kit/Button';
import { Tip } from '../kit/Tip';

export function CompanionOutdatedLine() {
  const t = useT();
  const outdated = useOutdated(useUpdateStatus()?.state === 'downloaded');
  if (!outdated) return null;
  const { notice, text, note, action, later } = outdated;
  return (
    <div className="float companion-line" role="status" data-companion-outdated={notice}>
      <Tip text={sentences(t.lang, text, note)}>
        <p>{text}</p>
      </Tip>
      <Button look="bare" onClick={later}>
        {t('updateBanner.later')}
      </Button>
      {action && (
        <Button look="main" onClick={action.onClick}>
          {action.label}
        </Button>
      )}
    </div>
  );
}
