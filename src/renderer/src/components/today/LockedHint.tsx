/*
 * Builds a hint with a working link inside a translated sentence.
 */
import { useT } from '../../useT';
import { phrase } from '../kit/phrase';
import { useWays } from '../panel/ways';

/** Says where a task that a template makes is changed. */
export function LockedHint({ templateId }: { templateId: string | undefined }) {
  const t = useT();
  const open = useWays().wayTo('templates');
  // Passed to phrase as an element, so the translation decides where it stands. A click hands over
  // templateId even when it is undefined.
  const link = (
    <button type="button" className="text-link underline" onClick={() => open(templateId)}>
      {t('filteredPage.tab.recurring')}
    </button>
  );
  return <p className="py-2 pl-3 text-muted text-xs">{phrase(t, 'tomorrow.lockedHint', { link })}</p>;
}
