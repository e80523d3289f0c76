import { useT } from '../../useT';
import { Pet } from '../focus/Pet';
import { Button } from '../kit/Button';

/** A day off tomorrow: in place of its list, until the user wants to see it all the same. */
export function RestPanel({ planned, onReveal }: { planned: boolean; onReveal: () => void }) {
  const t = useT();
  return (
    <div className="flex h-full flex-col items-center justify-center pb-10 text-center">
      <Pet mood="dayOff" size={200} />
      <p className="mt-2 mb-5 font-medium text-lg">{t('timeoff.tomorrow.prompt')}</p>
      <Button onClick={onReveal}>{t(planned ? 'timeoff.tomorrow.reveal' : 'timeoff.tomorrow.reveal.empty')}</Button>
    </div>
  );
}
