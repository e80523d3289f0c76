/*
 * Shows one tag or one project as a full page with two tabs, its recurring tasks and its past.
 * Which of the two ids is given decides the library, and from that follow the store's list, the
 * wording, the filter for both tabs and how a new task is filed. The entry is looked up in the
 * store, so a new name shows at once, and an entry that vanishes there closes the page through
 * onClose.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { DEFAULT_PROJECT_ID } from '../../../../shared/tags';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { EntityHistory } from '../history/HistoryView';
import { AddField } from '../kit/AddField';
import { EntityEditDialog } from '../kit/EntityEditDialog';
import { IconButton } from '../kit/IconButton';
import { type Labelled, projectLabel } from '../kit/labels';
import { FullPage } from '../kit/ModalShell';
import { Segment } from '../kit/Segment';
import { TabSwitch } from '../kit/TabSwitch';
import { Tip } from '../kit/Tip';
import { useToast } from '../kit/toasts';
import { useModalGuard } from '../kit/useModalGuard';
import { EntityTemplates } from '../templates/TemplatesView';
import { actionsOf } from './actions';

const TABS = ['recurring', 'history'] as const;

/**
 * Each half rules out the other's id, so a caller has to give exactly one, and a look at
 * filterTagId is enough to tell which.
 */
type Entity =
  { filterProjectId: string; filterTagId?: undefined } | { filterTagId: string; filterProjectId?: undefined };

/** The recurring and past tasks of one project or one tag. */
export function FilteredEntityPage({ filterProjectId, filterTagId, onClose }: Entity & { onClose: () => void }) {
  useModalGuard();
  const t = useT();
  const toast = useToast();
  const isTag = filterTagId !== undefined;
  const library = isTag ? 'tags' : 'projects';
  const id = isTag ? filterTagId : filterProjectId;
  const entry: Labelled | undefined = useTovrin((state) => state[library].find((one) => one.id === id));
  // Another device can delete it. Its name is there until the page is gone too.
  const known = useRef(entry);
  known.current = entry ?? known.current;
  // An id that was not found from the start does not count as gone: the page then stays open with
  // an empty name.
  const isGone = known.current !== undefined && !entry;
  // The caller may pass a new onClose at each render. As an effect event it is called in its
  // latest form without being a reason for the effect to run again.
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (isGone) close();
  }, [isGone]);
  const [tab, turnTo] = useState<(typeof TABS)[number]>('recurring');
  const [editing, edit] = useState(false);
  // Kept as state and not as a ref: the div in the header exists only after the first commit, and
  // setting it renders again, so that EntityHistory gets the element.
  const [findSlot, setFindSlot] = useState<Element | null>(null);

  const name = known.current ? (isTag ? known.current.name : projectLabel(t, known.current)) : '';
  const title = t(`${library}.pageTitle`, { name });
  const filter = isTag ? { tagId: filterTagId } : { projectId: filterProjectId };
  const add = async (title: string) => {
    // A task added to a tag goes into the default project; one added to a project gets no tags.
    const filed = isTag ? { projectId: DEFAULT_PROJECT_ID, tags: [id] } : { projectId: id };
    // Awaited before the toast, so a task that could not be made is not announced as added.
    await useTovrin.getState().makeTemplate({ title, chunks: [], ...filed });
    toast(t('filteredPage.added', { title }));
  };
  return (
    <FullPage onBack={onClose} backLabel={t('filteredPage.back')}>
      <header className="page-head">
        <Tip text={title} className="min-w-0">
          <h1 className="cut leading-6.5">{title}</h1>
        </Tip>
        {entry && <IconButton icon="edit" label={t('filteredPage.editTip')} onClick={() => edit(true)} />}
        <div ref={setFindSlot} className="ml-auto flex-none" />
      </header>
      <div className="entity">
        <Segment
          value={tab}
          options={TABS.map((value) => ({ value, label: t(`filteredPage.tab.${value}`) }))}
          onChange={turnTo}
        />
        {/* Hidden, not gone: words that were typed there survive a look at the past. */}
        <div hidden={tab !== 'recurring'}>
          <AddField
            placeholder={t(isTag ? 'filteredPage.addPlaceholderTag' : 'filteredPage.addPlaceholder')}
            label={t('today.addBtn')}
            hint={t('today.addBtnHint')}
            onAdd={add}
          />
        </div>
        <TabSwitch activeKey={tab} order={TABS}>
          {tab === 'recurring' ? <EntityTemplates {...filter} /> : <EntityHistory {...filter} findSlot={findSlot} />}
        </TabSwitch>
      </div>
      {editing && entry && (
        <EntityEditDialog
          isProject={!isTag}
          name={entry.name}
          label={name}
          color={entry.color}
          onSave={(change) => actionsOf(library).update(id, change)}
          onClose={() => edit(false)}
        />
      )}
    </FullPage>
  );
}
