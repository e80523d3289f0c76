import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Tip } from '../kit/Tip';

/** What the panel says over everything else: the disk keeps nothing now, or the service takes nothing. */
export function CompanionUnsavedLine() {
  const t = useT();
  const what = useTovrin((state) => (state.unsaved ? 'unsaved' : 'unsent'));
  return (
    <div className="float companion-line pe-3" role="status">
      <Tip text={t(`${what}.body`)}>
        <p>{t(`${what}.title`)}</p>
      </Tip>
    </div>
  );
}
