import { type ReactNode, type Ref, useState } from 'react';
import type { Day } from '../../../../shared/days';
import type { Template } from '../../../../shared/templates';
import { useT } from '../../useT';
import { FoldCard } from '../kit/FoldCard';
import { Grip } from '../kit/Grip';
import { Icon } from '../kit/Icon';
import type { Labelled } from '../kit/labels';
import { PriorityPicker } from '../kit/PriorityPicker';
import { ProjectPicker } from '../kit/ProjectPicker';
import { TimeInput } from '../kit/TimeInput';
import type { GripHandlers } from '../kit/useOrder';
import { totalMinutes } from '../today/filter/applyTaskView';
import { StepPills } from '../today/menus/StepPills';
import { TaskMenu } from '../today/menus/TaskMenu';
import { RecurrenceEditor } from './RecurrenceEditor';
import { TemplatePeriods } from './TemplatePeriods';
import { TemplateSteps } from './TemplateSteps';
import type { TemplatePatch } from './templatePatch';
import { Week } from './Week';

/** The projects and tags to choose from. */
export interface CardLibrary {
  projects: readonly Labelled[];
  tags: readonly Labelled[];
  /** Whether new ones can be made; they can, unless it says otherwise. */
  allowCreate?: boolean;
  /** The layer of its dialogs. */
  z?: number;
}

export interface TemplateCardViewProps {
  ref?: Ref<HTMLLIElement>;
  template: Template;
  archived?: boolean;
  library: CardLibrary;
  /** The user's own day. */
  today: Day;
  /** Gets every change at once. */
  onPatch: (patch: TemplatePatch) => void;

  /** An action that is not given has no entry in the menu. */
  onArchiveToggle?: (next: boolean) => void;
  archiveBlocked?: boolean;
  archiveBlockedReason?: string;
  onAddToToday?: () => void;
  addToTodayBlocked?: boolean;
  onDuplicate?: () => void;
  onDelete?: () => void;
  /** Has steps suggested; without it nothing offers to. */
  onSuggestSteps?: () => Promise<void>;

  /** Its place in the list can be changed. */
  grip?: GripHandlers;
  defaultOpen?: boolean;
  /** In place of the card's own. */
  open?: boolean;
  onOpenChange?: (next: boolean) => void;
  toggleDisabled?: boolean;
  /** The header can only be looked at. */
  readOnly?: boolean;
  showArchivedBadge?: boolean;
  archivedGlyphTitle?: string;
  addStepLabel?: string;
  /** The first step that is added gets this tag. */
  inheritTagId?: string;
  /** Before the menu, after it, and at the end of the body. */
  headerMeta?: ReactNode;
  headerActions?: ReactNode;
  footerExtras?: ReactNode;
  className?: string;
}

/**
 * Shows and changes one recurring task. It keeps no copy and knows no store: its owner decides where the changes go.
 */
export function TemplateCardView(props: TemplateCardViewProps) {
  const { ref, template, archived = false, today, onPatch, readOnly = false, toggleDisabled, className = '' } = props;
  const { title, color } = template;
  const t = useT();
  const [ownOpen, setOwnOpen] = useState(props.defaultOpen ?? false);
  const open = props.open ?? ownOpen;
  const toggle = () => {
    setOwnOpen(!open);
    props.onOpenChange?.(!open);
  };
  return (
    <FoldCard
      ref={ref}
      title={title}
      onRename={readOnly ? undefined : (next) => onPatch({ title: next })}
      color={color}
      open={open}
      onToggle={toggleDisabled ? undefined : toggle}
      className={`template ${archived ? 'is-archived' : ''} ${className}`}
      lead={
        archived ? (
          <span className="template-mark">
            <Icon name="archive" size={14} title={props.archivedGlyphTitle} />
          </span>
        ) : (
          <Grip of={title} {...props.grip} />
        )
      }
      badge={
        archived &&
        (props.showArchivedBadge ?? true) && <small className="template-badge">{t('templates.archivedBadge')}</small>
      }
      end={<Tools {...props} archived={archived} readOnly={readOnly} />}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a click beside the controls is none on the card. */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: see above. */}
      <div onClick={(event) => event.stopPropagation()}>
        <TemplateSteps {...props} />
        <div className="when">
          <RecurrenceEditor
            recurrence={template.recurrence}
            today={today}
            onChange={(recurrence) => onPatch({ recurrence })}
          />
          <TemplatePeriods periods={template.periods} today={today} onChange={(periods) => onPatch({ periods })} />
          {props.footerExtras}
        </div>
      </div>
    </FoldCard>
  );
}

/** In columns, as the tools of a task. */
function Tools({ template, archived, library, readOnly, onPatch, ...props }: TemplateCardViewProps) {
  const { title, projectId, priority, color, minutes, chunks } = template;
  const { projects, allowCreate, z } = library;
  const { onArchiveToggle } = props;
  return (
    <div className="task-tools">
      <ProjectPicker
        projectId={projectId}
        onChange={(projectId) => onPatch({ projectId })}
        readOnly={readOnly}
        projects={projects}
        allowCreate={allowCreate}
        z={z}
      />
      <span className="bars">{priority && <PriorityPicker priority={priority} readOnly />}</span>
      <span className="template-time">
        {chunks.length > 0 ? (
          <StepPills totalMinutes={totalMinutes(template)} total={chunks.length} />
        ) : (
          <>
            <TimeInput minutes={minutes} onChange={(minutes) => onPatch({ minutes })} readOnly={readOnly} />
            <span />
          </>
        )}
      </span>
      <Week template={template} today={props.today} />
      {props.headerMeta}
      {!readOnly && (
        <TaskMenu
          title={title}
          priority={priority}
          color={color}
          archived={archived}
          addToTodayBlocked={props.addToTodayBlocked}
          archiveBlocked={props.archiveBlocked}
          archiveBlockedReason={props.archiveBlockedReason}
          onRename={(title) => onPatch({ title })}
          onPriority={(priority) => onPatch({ priority })}
          onColor={(color) => onPatch({ color })}
          onAddToToday={props.onAddToToday}
          onDuplicate={props.onDuplicate}
          onArchive={onArchiveToggle && (() => onArchiveToggle(!archived))}
          onDelete={props.onDelete}
        />
      )}
      {props.headerActions}
    </div>
  );
}
