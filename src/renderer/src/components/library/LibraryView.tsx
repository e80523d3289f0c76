/*
 * Lists all tags or all projects with a field for new ones, and lays the page of a single entry
 * over the list. LibraryPage keeps three ids, for the entry that is opened, edited or asked about,
 * and hands their setters to the rows, which call them with their own id. Entries and templates
 * come from the store, while the past days are read through window.api; useUses turns both into
 * counts for each row. A confirmed deletion goes through useLeaving, which is given the store's
 * action.
 */
import { Fragment, useEffect, useMemo, useState } from 'react';
import { LIBRARY_CAP } from '../../../../shared/tags';
import type { HistoryDay } from '../../../../shared/tasks';
import { useTovrin } from '../../store/index';
import { useUserKey } from '../../store/reading';
import { useT } from '../../useT';
import { AddField } from '../kit/AddField';
import { EntityEditDialog } from '../kit/EntityEditDialog';
import { Icon } from '../kit/Icon';
import { InfoButton } from '../kit/InfoButton';
import { type Labelled, projectLabel } from '../kit/labels';
import { FullPage } from '../kit/ModalShell';
import { NotRead } from '../kit/NotRead';
import { NAME_LENGTH } from '../kit/PickDialog';
import { useKeptFocus } from '../kit/useKeptFocus';
import { useLeaving } from '../kit/useLeaving';
import { useModalGuard } from '../kit/useModalGuard';
import { useReflow } from '../kit/useReflow';
import { PageOver } from '../panel/PageOver';
import type { PageProps } from '../panel/ways';
import { actionsOf } from './actions';
import { ProjectsCoach, TagsCoach } from './coaches';
import { EntryRow } from './EntryRow';
import { FilteredEntityPage } from './FilteredEntityPage';
import { type LibraryName, usesOf } from './uses';

export const TagsView = (props: PageProps) => <LibraryPage library="tags" {...props} />;

export const ProjectsView = (props: PageProps) => <LibraryPage library="projects" {...props} />;

/** The page of all tags, or of all projects. Each opens over it. */
function LibraryPage({ library, onClose }: PageProps & { library: LibraryName }) {
  useModalGuard();
  const t = useT();
  const entries: readonly Labelled[] = useTovrin((state) => state[library]);
  const failed = useTovrin((state) => state.readFailed.includes(library));
  const { create, update, remove } = actionsOf(library);
  const uses = useUses(library);
  const [opened, open] = useState<string | null>(null);
  // The id is kept and not the entry, so the dialog is fed from the store's present list.
  const [edited, edit] = useState<string | null>(null);
  // One id for the whole list: asking about a second row takes back the question on the first.
  const [asked, ask] = useState<string | null>(null);
  const { leaving, leave } = useLeaving(remove);
  const row = useReflow();

  const archived = entries.filter((entry) => entry.archived);
  // Archived entries come last, and both groups keep the store's order. With School archived,
  // Default, School, Home, Choir (archived before) becomes Default, Home, School, Choir. The
  // heading is drawn before archived[0], here School, which is found by identity, so both lists
  // must hold the same objects.
  const rows = [...entries.filter((entry) => !entry.archived), ...archived];
  // Undefined when nothing is edited and also when the edited entry was deleted meanwhile; either
  // way the dialog is not drawn.
  const editing = entries.find(({ id }) => id === edited);
  // Archived entries count towards the cap as well. Once it is reached the field for new ones
  // goes, and it returns when one is deleted.
  const isFull = entries.length >= LIBRARY_CAP;
  const close = () => open(null);
  const page = opened && (
    <FilteredEntityPage
      {...(library === 'tags' ? { filterTagId: opened } : { filterProjectId: opened })}
      onClose={close}
    />
  );
  return (
    <PageOver over={page || null} onClose={close}>
      <FullPage onBack={onClose}>
        <header className="page-head" data-tagtour="title" data-projtour="title">
          <h1>{t(`${library}.title`)}</h1>
          <InfoButton
            label={t(`${library}.info.title`)}
            title={t(`${library}.info.title`)}
            paragraphs={([1, 2, 3, 4, 5] as const).map((nth) => t(`${library}.info.p${nth}`))}
          />
        </header>
        <div {...useKeptFocus(isFull)}>
          {!isFull && (
            <AddField
              placeholder={t(`${library}.newPlaceholder`)}
              label={t(`${library}.addNew`)}
              maxLength={NAME_LENGTH}
              onAdd={create}
            />
          )}
          {failed && <NotRead onRetry={useTovrin.getState().loadLists} />}
          <ul className="entries">
            {rows.map((entry) => (
              <Fragment key={entry.id}>
                {entry === archived[0] && (
                  <li className="entries-past">
                    <Icon name="archive" size={14} />
                    {t('projects.archivedSection')} ({archived.length})
                  </li>
                )}
                <EntryRow
                  ref={row(entry.id)}
                  library={library}
                  entry={entry}
                  {...uses(entry.id)}
                  leaving={leaving.has(entry.id)}
                  asked={asked === entry.id}
                  onAsk={ask}
                  onOpen={open}
                  onEdit={edit}
                  onDelete={leave}
                />
              </Fragment>
            ))}
          </ul>
        </div>
        {library === 'tags' ? <TagsCoach /> : <ProjectsCoach />}
        {editing && (
          <EntityEditDialog
            isProject={library === 'projects'}
            name={editing.name}
            label={library === 'projects' ? projectLabel(t, editing) : undefined}
            color={editing.color}
            onSave={(change) => update(editing.id, change)}
            onClose={() => edit(null)}
          />
        )}
      </FullPage>
    </PageOver>
  );
}

/** How much an entry is used. */
function useUses(library: LibraryName) {
  const templates = useTovrin((state) => state.templates);
  // Undefined until the days have been read once, which is not the same as an empty past.
  const [days, setDays] = useState<readonly HistoryDay[]>();
  const user = useUserKey();
  const changes = useTovrin((state) => state.pastChanges);
  // biome-ignore lint/correctness/useExhaustiveDependencies: these are the reasons to read them.
  useEffect(() => {
    // A failed reading is passed over: the days stay as they were, so before the first success the
    // rows show their recurring count alone. A change of user or of pastChanges reads them again.
    window.api.history.list().then(setDays, () => undefined);
  }, [user, changes]);
  // Counted again only when the library or the templates change, not each time a row is asked
  // about or opened.
  const recurring = useMemo(() => usesOf(library, templates), [library, templates]);
  const past = useMemo(
    () =>
      days &&
      usesOf(
        library,
        days.flatMap(({ tasks }) => tasks),
      ),
    [library, days],
  );
  // An id that is missing from the counts is used by nothing and gets 0. history stays undefined
  // while the days are unread, and EntryRow takes that as not ready, whereas 0 is shown as a
  // number.
  return (id: string) => ({ recurring: recurring.get(id) ?? 0, history: past && (past.get(id) ?? 0) });
}
