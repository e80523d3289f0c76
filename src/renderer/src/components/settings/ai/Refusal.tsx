import { sentenceGap } from '../../../../../shared/joined';
import { useT } from '../../../useT';
import { Remark } from '../../kit/Remark';

const CATEGORIES = ['hate', 'sexual', 'harassment', 'political'] as const;

/** Why a text is not taken, and where one can read more or object. */
export function Refusal({ category }: { category: string }) {
  const t = useT();
  const known = CATEGORIES.find((one) => one === category);
  return (
    <Remark tone="wrong">
      {t('mod.violation', { reason: known ? t(`mod.cat.${known}`) : category })}
      {sentenceGap(t.lang)}
      <button type="button" className="text-link" onClick={() => window.api.account.openGuidelines()}>
        {t('mod.appeal')}
      </button>
    </Remark>
  );
}
