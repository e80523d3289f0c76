import { useT } from '../../useT';
import { useWays } from '../panel/ways';

const LINK = '{link}';

/** Says where a task that a template makes is changed. */
export function LockedHint({ templateId }: { templateId: string | undefined }) {
  const t = useT();
  const open = useWays().wayTo('templates');
  if (!open) return null;
  const text = t('tomorrow.lockedHint', { link: LINK });
  const [before, after, ...more] = text.split(LINK);
  const isLinked = after !== undefined && more.length === 0;
  return (
    <p className="py-2 pl-3 text-muted text-xs">
      {isLinked ? before : text}
      {isLinked && (
        <button type="button" className="text-link underline" onClick={() => open(templateId)}>
          {t('filteredPage.tab.recurring')}
        </button>
      )}
      {isLinked && after}
    </p>
  );
}
