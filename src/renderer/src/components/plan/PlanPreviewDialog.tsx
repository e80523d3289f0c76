import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { sentenceGap, sentences } from '../../../../shared/joined';
import {
  draftProblems,
  draftTouches,
  effectiveRow,
  isApplied,
  isArchiving,
  type PlanDraft,
  type PlanIntent,
} from '../../../../shared/plan/draft';
import type { PlanEdit } from '../../../../shared/plan/emit';
import { type PlanKind, type PlanRows, PREVIEW_TABS } from '../../../../shared/plan/format';
import type { PlanIssue } from '../../../../shared/plan/read';
import { DEFAULT_PROJECT_ID, type Project, type Tag } from '../../../../shared/tags';
import { useT } from '../../useT';
import { useToday } from '../../useToday';
import { Button } from '../kit/Button';
import { Collapse } from '../kit/Collapse';
import { EntityEditDialog } from '../kit/EntityEditDialog';
import { Icon } from '../kit/Icon';
import { projectLabel } from '../kit/labels';
import { OriginDialog } from '../kit/OriginDialog';
import { Press } from '../kit/Press';
import { Question } from '../kit/Question';
import { Segment } from '../kit/Segment';
import { TabSwitch } from '../kit/TabSwitch';
import { LongList } from './LongList';
import { PlanEntityRow } from './PlanEntityRow';
import { PlanRecurringRow } from './PlanRecurringRow';

interface PlanPreviewDialogProps {
  /** None for a plan that was pasted. */
  fileName?: string;
  draft: PlanDraft;
  liveProjects: readonly Project[];
  liveTags: readonly Tag[];
  /** Must stay the same function, or every row is drawn again. */
  onEdit: (edit: PlanEdit) => void;
  notes: readonly string[];
  warnings: readonly PlanIssue[];
  /** Why the last import was refused, as far as that belongs to no row. */
  confirmIssues: readonly PlanIssue[];
  /** Why the last import could not be written. */
  failure?: string;
  copySlot: ReactNode;
  applying: boolean;
  dirty: boolean;
  libraryMoved: boolean;
  recheckDropped?: number;
  onRecheck: () => void;
  onClose: () => void;
  onImport: () => void;
}

const EMPTY = {
  projects: 'plan.preview.emptyProjects',
  tags: 'plan.preview.emptyTags',
  recurring: 'plan.preview.emptyRecurring',
} as const;

/** About as many recurring tasks as the dialog shows. */
const FIRST_SCREEN = 8;

/** Shows row by row what an import would change, before anything is written. It reports what the user does, and decides nothing. */
export function PlanPreviewDialog(props: PlanPreviewDialogProps) {
  const { draft, applying, dirty, confirmIssues, onClose } = props;
  const t = useT();
  const [tab, setTab] = useState<PlanKind>('projects');
  const [openCard, setOpenCard] = useState<string>();
  const [edited, setEdited] = useState<{ kind: 'projects' | 'tags'; key: string }>();
  const [asking, setAsking] = useState(false);
  const [sought, setSought] = useState<{ key: string }>();
  const thrownAway = useRef(false);
  const panel = useRef<HTMLDivElement>(null);
  const problems = draftProblems(draft);
  const library = useLibraryAfter(props);

  useEffect(() => {
    const row = sought && panel.current?.querySelector<HTMLElement>(`[data-row="${CSS.escape(sought.key)}"]`);
    row?.focus({ preventScroll: true });
    row?.scrollIntoView({ block: 'center' });
  }, [sought]);

  const showFix = () => {
    for (const kind of PREVIEW_TABS) {
      const hasOwn = kind !== 'recurring' && draft.tabProblems[kind] !== undefined;
      const row = (draft[kind] as readonly PlanIntent[]).find((intent) => intent.problems.length > 0);
      if (!hasOwn && !row) continue;
      setTab(kind);
      if (hasOwn || !row) return;
      if (kind === 'recurring') setOpenCard(row.key);
      setSought({ key: row.key });
      return;
    }
  };
  const mayClose = () => {
    if (applying) return false;
    if (dirty && !thrownAway.current) setAsking(true);
    return thrownAway.current || !dirty;
  };
  const entity = edited && draft[edited.kind].find(({ key }) => key === edited.key);
  const openEntity = useCallback((kind: 'projects' | 'tags', key: string) => setEdited({ kind, key }), []);
  return (
    <OriginDialog
      onClose={onClose}
      beforeClose={mayClose}
      dismissOnBackdrop={!applying}
      z={70}
      ariaLabel={t('plan.preview.title')}
      className="plan-preview"
    >
      {(close) => (
        <>
          <header>
            <h2>{t('plan.preview.title')}</h2>
            {props.fileName && <p className="plan-small cut">{t('plan.preview.from', { name: props.fileName })}</p>}
          </header>
          <Segment
            wide
            label={t('plan.preview.title')}
            value={tab}
            options={PREVIEW_TABS.map((kind) => ({
              value: kind,
              label: t(`plan.row.${kind}`),
              amount: draft[kind].length,
            }))}
            onChange={setTab}
          />
          <div ref={panel} className="plan-body" inert={applying}>
            <TabSwitch activeKey={tab} order={PREVIEW_TABS} className="plan-rows">
              <Warnings {...props} tab={tab} />
              <Rows
                {...props}
                {...library}
                tab={tab}
                openCard={openCard}
                onOpenCard={setOpenCard}
                onOpenEntity={openEntity}
              />
            </TabSwitch>
          </div>
          <footer>
            <Notes notes={props.notes} warnings={props.warnings} />
            <div className="plan-foot">
              <p className="plan-small" role="status">
                {problems.length > 0 ? (
                  <>
                    {t('plan.preview.fixes', { n: problems.length })}
                    {sentenceGap(t.lang)}
                    <Press className="plan-words" onClick={showFix}>
                      {t('plan.preview.showFix')}
                    </Press>
                  </>
                ) : (
                  draftTouches(draft) === 0 && t('plan.note.nothingToDo')
                )}
              </p>
              {props.copySlot}
              <Button look="bare" disabled={applying} onClick={close}>
                {t('common.cancel')}
              </Button>
              <Button
                look="main"
                busy={applying}
                disabled={problems.length > 0 || confirmIssues.length > 0}
                onClick={props.onImport}
              >
                {t('plan.preview.apply')}
              </Button>
            </div>
          </footer>
          {edited && entity && (
            <EntityEditDialog
              isProject={edited.kind === 'projects'}
              name={entity.draft.name}
              label={edited.kind === 'projects' ? projectLabel(t, entity.draft) : undefined}
              color={entity.draft.color}
              onSave={(value) => props.onEdit({ ...edited, op: 'patch', value })}
              onClose={() => setEdited(undefined)}
            />
          )}
          {asking && (
            <Question
              title={t('plan.discard.title')}
              yes={t('plan.discard.go')}
              no={t('plan.discard.keep')}
              danger
              z={80}
              onYes={() => {
                thrownAway.current = true;
                close();
              }}
              onClose={() => setAsking(false)}
            >
              {t('plan.discard.body')}
            </Question>
          )}
        </>
      )}
    </OriginDialog>
  );
}

/** The warnings above the rows: changes since the plan was read, and the reason why it cannot be imported. */
function Warnings({
  draft,
  tab,
  libraryMoved,
  recheckDropped,
  onRecheck,
  confirmIssues,
  failure,
}: PlanPreviewDialogProps & { tab: PlanKind }) {
  const t = useT();
  const ofTab = tab === 'recurring' ? undefined : draft.tabProblems[tab];
  const changed = sentences(
    t.lang,
    libraryMoved && t('plan.preview.changed'),
    recheckDropped ? t('plan.preview.recheckDropped', { n: recheckDropped }) : undefined,
  );
  return (
    <>
      {changed && (
        <div className="plan-notice" role="status">
          <p>{changed}</p>
          {libraryMoved && (
            <Button size="sm" onClick={onRecheck}>
              {t('plan.preview.recheck')}
            </Button>
          )}
        </div>
      )}
      {ofTab && <p className="plan-notice is-wrong">{ofTab.message}</p>}
      {failure && (
        <p className="plan-notice is-wrong" role="alert">
          {failure}
        </p>
      )}
      {confirmIssues.length > 0 && (
        <div className="plan-notice is-wrong" role="alert">
          <div className="grid gap-1.5">
            <p>{t('plan.preview.confirmFailed')}</p>
            {confirmIssues.map(({ path, message }) => (
              <p key={path + message}>{message}</p>
            ))}
          </div>
        </div>
      )}
    </>
  );
}

interface RowsProps extends PlanPreviewDialogProps, ReturnType<typeof useLibraryAfter> {
  tab: PlanKind;
  openCard: string | undefined;
  onOpenCard: (key: string | undefined) => void;
  onOpenEntity: (kind: 'projects' | 'tags', key: string) => void;
}

function Rows({ draft, tab, cards, defaultLabel, openCard, onOpenCard, onOpenEntity, onEdit }: RowsProps) {
  const t = useT();
  const today = useToday();
  if (draft[tab].length === 0) return <p className="plan-none">{t(EMPTY[tab])}</p>;
  if (tab !== 'recurring') {
    return (
      <ul>
        {draft[tab].map((intent) => (
          <PlanEntityRow
            key={intent.key}
            kind={tab}
            intent={intent}
            defaultLabel={defaultLabel}
            onEdit={onEdit}
            onOpen={onOpenEntity}
          />
        ))}
      </ul>
    );
  }
  const projects = new Map(draft.projects.filter(isArchiving).map((intent) => [intent.key, intent.draft]));
  const archivedBy = (intent: PlanIntent<'recurring'>) => {
    const project = projects.get(effectiveRow(intent).projectId ?? DEFAULT_PROJECT_ID);
    return intent.archivedByProject && project && projectLabel(t, project);
  };
  return (
    <ul>
      {draft.recurring.map((intent, at) => (
        <PlanRecurringRow
          key={intent.key}
          intent={intent}
          early={at < FIRST_SCREEN}
          archivedBy={archivedBy(intent)}
          library={cards}
          today={today}
          open={openCard === intent.key}
          onOpen={onOpenCard}
          onEdit={onEdit}
        />
      ))}
    </ul>
  );
}

/** The rows as they would be after the import. */
function overlay<Kind extends 'projects' | 'tags'>(
  live: readonly PlanRows[Kind][],
  intents: readonly PlanIntent<Kind>[],
): PlanRows[Kind][] {
  const after = new Map(intents.filter(isApplied).map(({ key, draft }) => [key, draft]));
  const kept = live.map((row) => after.get(row.id) ?? row);
  for (const { id } of live) after.delete(id);
  return [...kept, ...after.values()];
}

/** The list of before while it holds the same rows, so that cards that show it are not drawn again. */
function useSteady<Row>(rows: readonly Row[]): readonly Row[] {
  const kept = useRef(rows);
  const isSame = rows.length === kept.current.length && rows.every((row, at) => row === kept.current[at]);
  if (!isSame) kept.current = rows;
  return kept.current;
}

function useLibraryAfter({ draft, liveProjects, liveTags }: PlanPreviewDialogProps) {
  const t = useT();
  const projects = useSteady(overlay<'projects'>(liveProjects, draft.projects));
  const tags = useSteady(overlay<'tags'>(liveTags, draft.tags));
  const own = projects.find(({ id }) => id === DEFAULT_PROJECT_ID);
  return {
    cards: useMemo(() => ({ projects, tags, allowCreate: false, z: 90 }), [projects, tags]),
    defaultLabel: own ? projectLabel(t, own) : t('projects.default'),
  };
}

/** Remarks to read before the import. */
function Notes({ notes, warnings }: Pick<PlanPreviewDialogProps, 'notes' | 'warnings'>) {
  const t = useT();
  // The foot says that one itself.
  const said = [
    ...notes.filter((note) => note !== t('plan.note.nothingToDo')),
    ...warnings.map(({ message }) => message),
  ];
  const [open, setOpen] = useState(true);
  if (said.length === 0) return null;
  return (
    <div className="plan-notes">
      <Press aria-expanded={open} onClick={() => setOpen(!open)}>
        {t('plan.notes.title')}
        <Icon name={open ? 'chevron_down' : 'chevron_right'} size={12} strokeWidth={2.2} />
      </Press>
      <Collapse open={open}>
        <LongList rows={said}>{(line) => line}</LongList>
      </Collapse>
    </div>
  );
}
