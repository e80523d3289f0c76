import type { Translate } from '../../../../i18n/translate';
import type { PlanCounts, PlanPreview } from '../../../../shared/plan/check';
import { type PlanKind, PREVIEW_TABS } from '../../../../shared/plan/format';

export interface CountedKind extends PlanCounts {
  kind: PlanKind;
}

/** The effect of an import on each kind. */
export const countedKinds = (preview: PlanPreview): CountedKind[] =>
  PREVIEW_TABS.map((kind) => ({ archive: 0, ...preview[kind], kind }));

/** Those that it has changed. */
export const importSummary = (preview: PlanPreview): CountedKind[] =>
  countedKinds(preview).filter(({ create, update, archive }) => create + update + archive > 0);

/** "2 new · 1 archived", or undefined when nothing has changed. */
export function countText(t: Translate, { create, update, archive }: PlanCounts): string | undefined {
  const parts = [
    create > 0 && t('plan.count.new', { n: create }),
    update > 0 && t('plan.count.updated', { n: update }),
    archive > 0 && t('plan.count.archived', { n: archive }),
  ];
  return parts.filter(Boolean).join(' · ') || undefined;
}
