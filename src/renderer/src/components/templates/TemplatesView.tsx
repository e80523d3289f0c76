/*
 * Shows the store's recurring tasks in two settings: a full page with a filter and a field for new
 * ones, and a bare list for a single project or tag. Both derive their list from the same
 * `templates` in the store and pass it to `TemplateList`, together with the key of the text for an
 * empty result. Nothing filtered is stored, so a change in the store shows up in either place.
 */
import { useMemo, useState } from 'react';
import { DEFAULT_PROJECT_ID } from '../../../../shared/tags';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { AddField } from '../kit/AddField';
import { InfoButton } from '../kit/InfoButton';
import { FullPage } from '../kit/ModalShell';
import { useToast } from '../kit/toasts';
import { useKeptFocus } from '../kit/useKeptFocus';
import { useModalGuard } from '../kit/useModalGuard';
import type { PageProps } from '../panel/ways';
import { FilterBar } from '../today/filter/FilterBar';
import { hasTagId, isNarrowing, passesFilter, SHOW_ALL } from '../today/filter/passesFilter';
import { TemplateList } from './TemplateList';
import { TemplatesCoach } from './TemplatesCoach';

/** The page of recurring tasks. */
export function TemplatesView({ onClose, scrollTo }: PageProps<string>) {
  useModalGuard();
  const t = useT();
  const toast = useToast();
  const projects = useTovrin((state) => state.projects);
  const tags = useTovrin((state) => state.tags);
  const all = useTovrin((state) => state.templates);
  const [filter, setFilter] = useState(SHOW_ALL);
  // `passesFilter` is called once and returns the test for each task. Projects and tags are
  // dependencies because the outcome can change with them while the filter stays the same.
  const templates = useMemo(() => all.filter(passesFilter(filter, projects, tags)), [all, filter, projects, tags]);
  // The toast waits for the store. If `makeTemplate` rejects, no success is announced and the
  // rejection passes on to `AddField` through the returned promise.
  const add = async (title: string) => {
    await useTovrin.getState().makeTemplate({ title, chunks: [], projectId: DEFAULT_PROJECT_ID });
    toast(t('templates.added', { title }));
  };
  return (
    <FullPage onBack={onClose}>
      <header className="page-head" data-tmpltour="title">
        <h1>{t('templates.title')}</h1>
        <InfoButton
          label={t('templates.info.title')}
          title={t('templates.info.title')}
          paragraphs={([1, 2, 3, 4, 5] as const).map((nth) => t(`templates.info.p${nth}`))}
        />
      </header>
      <div {...useKeptFocus(templates.length === 0)}>
        <div data-tmpltour="filters">
          <FilterBar value={filter} onChange={setFilter} />
        </div>
        <AddField
          placeholder={t('templates.addPlaceholder')}
          label={t('today.addBtn')}
          hint={t('today.addBtnHint')}
          onAdd={add}
          className="mb-3"
        />
        <TemplateList
          templates={templates}
          empty={isNarrowing(filter, projects, tags) ? 'templates.emptyFiltered' : 'templates.empty'}
          scrollTo={scrollTo}
        />
      </div>
      <TemplatesCoach />
    </FullPage>
  );
}

/**
 * Exactly one of the two is given. The other is typed as undefined, so that both can be
 * destructured and `tagId === undefined` is enough to tell the cases apart.
 */
type Entity = { projectId: string; tagId?: undefined } | { tagId: string; projectId?: undefined };

/** The recurring tasks of one project or one tag, in a page of its own. */
export function EntityTemplates({ projectId, tagId }: Entity) {
  // A task without a `projectId` counts as one of the default project, so it appears there and in
  // no other project's list.
  const all = useTovrin((state) => state.templates);
  const templates = useMemo(
    () =>
      all.filter((template) =>
        tagId === undefined ? (template.projectId ?? DEFAULT_PROJECT_ID) === projectId : hasTagId(template, tagId),
      ),
    [all, projectId, tagId],
  );
  return (
    <TemplateList
      templates={templates}
      empty={tagId === undefined ? 'templates.emptyFilteredProject' : 'templates.emptyFilteredTag'}
      tagId={tagId}
    />
  );
}
