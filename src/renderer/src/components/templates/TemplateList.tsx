import { Fragment, memo, useMemo } from 'react';
import type { CatalogKey } from '../../../../i18n/translate';
import { today } from '../../../../shared/days';
import type { Template } from '../../../../shared/templates';
import { useTovrin } from '../../store/index';
import { isRestingToday } from '../../store/timeOff';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { NotRead } from '../kit/NotRead';
import { SkeletonRows } from '../kit/Skeleton';
import { useLeaving } from '../kit/useLeaving';
import { useLong } from '../kit/useLong';
import { useNear } from '../kit/useNear';
import { useOrder } from '../kit/useOrder';
import { useReveal } from '../kit/useReveal';
import { type CardSetting, TemplateCard, type TemplateCardProps } from './TemplateCard';

interface TemplateListProps {
  /** Those that are to be shown. */
  templates: readonly Template[];
  /** The text where there is none. */
  empty: CatalogKey;
  /** The tag whose page this is. */
  tagId?: string;
  /** The user is led to it. */
  scrollTo?: string;
}

/** About what a window shows. */
const FIRST_SCREEN = 16;

/** Recurring tasks in the user's order, and below them those that are archived. */
export const TemplateList = memo(function TemplateList({ templates, empty, tagId, scrollTo }: TemplateListProps) {
  const t = useT();
  const failed = useTovrin((state) => state.readFailed.includes('templates'));
  const read = useTovrin((state) => state.hasRead('templates'));
  const setting = useSetting(tagId);
  const { reorderTemplates, removeTemplate, loadLists, spawnDueTemplates } = useTovrin.getState();
  const active = templates.filter(({ archived }) => !archived);
  const archived = templates.filter(({ archived }) => archived);
  const rows = [...active, ...archived];
  const groups = new Map(rows.map(({ id, archived }) => [id, Boolean(archived)]));
  const { row, grip } = useOrder([...groups.keys()], reorderTemplates, (id) => groups.get(id));
  const { leaving, leave } = useLeaving(removeTemplate);
  const { list, shown } = useReveal(scrollTo && groups.has(scrollTo) ? scrollTo : null);
  return (
    <>
      {failed && <NotRead onRetry={() => loadLists().then(spawnDueTemplates)} />}
      {!read && !failed && <Waiting />}
      {read && rows.length === 0 && <p className="px-6 py-14 text-center text-muted">{t(empty)}</p>}
      <ul ref={list} className="rows relative">
        {rows.map((template, index) => (
          <Fragment key={template.id}>
            {template === archived[0] && (
              <li className="mt-3.5 mb-0.5 ml-2.25 flex items-center gap-1.5 text-muted text-xs/5">
                <Icon name="archive" size={14} />
                {t('templates.archivedSection')} ({archived.length})
              </li>
            )}
            <TemplateRow
              ref={row(template.id)}
              template={template}
              setting={setting}
              grip={template.archived ? undefined : grip}
              early={index < FIRST_SCREEN || index === rows.length - 1}
              leaving={leaving.has(template.id)}
              shown={shown === template.id}
              defaultOpen={scrollTo === template.id}
              onRemove={leave}
            />
          </Fragment>
        ))}
      </ul>
    </>
  );
});

function Waiting() {
  const t = useT();
  const long = useLong();
  return (
    <div role="status" aria-label={t('common.loading')}>
      {long && <SkeletonRows height={44} rounded={14} gap={6} />}
    </div>
  );
}

function useSetting(tagId: string | undefined): CardSetting {
  const projects = useTovrin((state) => state.projects);
  const tags = useTovrin((state) => state.tags);
  const day = useTovrin((state) => state.currentDay ?? today(state.tz));
  const resting = useTovrin(isRestingToday);
  return useMemo(
    () => ({ library: { projects, tags }, today: day, resting, inheritTagId: tagId }),
    [projects, tags, day, resting, tagId],
  );
}

/** Of a long list only what is near the window is drawn whole. */
const TemplateRow = memo(function TemplateRow({ early, ...card }: TemplateCardProps & { early: boolean }) {
  const { near, ref } = useNear(early || card.defaultOpen, true);
  if (near) return <TemplateCard {...card} />;
  return (
    <li ref={card.ref} className="task">
      <div ref={ref} className="task-line">
        <span className="task-title pl-9">{card.template.title}</span>
      </div>
    </li>
  );
});
