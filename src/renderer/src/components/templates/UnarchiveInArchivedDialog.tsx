/*
 * Asks what to do with an archived recurring task whose project is archived too. It can move to
 * the default project and become active, or stay where it is while an active copy is made in the
 * default project. Cancelling only closes the dialog. The label of the default project is worked
 * out once and used in both choices.
 */
import { DEFAULT_PROJECT_ID } from '../../../../shared/tags';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { projectLabel } from '../kit/labels';
import { OriginDialog } from '../kit/OriginDialog';

interface UnarchiveInArchivedDialogProps {
  templateId: string;
  /**
   * Used in the text only; the actions need just the id of the task.
   */
  owningProjectName: string;
  onClose: () => void;
}

/** The default project by its name, and by what it is when the name does not say it. */
function useDefaultLabel(): string {
  // The project is found by its id, since its name can be changed. A project named "Inbox" gets
  // the tag added, as in "Inbox (default project)", while one named "Default" is left alone even
  // if its translated label reads differently.
  const t = useT();
  const project = useTovrin((state) => state.projects.find(({ id }) => id === DEFAULT_PROJECT_ID));
  if (!project) return t('projects.default');
  const label = projectLabel(t, project);
  const says = project.name === 'Default' || label.toLowerCase().includes('default');
  return says ? label : `${label} ${t('templates.defaultProjectTag')}`;
}

/** A recurring task comes back, but its project is archived: it has to go somewhere else. */
export function UnarchiveInArchivedDialog({ templateId, owningProjectName, onClose }: UnarchiveInArchivedDialogProps) {
  const t = useT();
  const label = useDefaultLabel();
  const { updateTemplate, cloneTemplateToDefault } = useTovrin.getState();
  const title = t('templates.unarchiveInArchived.title');
  return (
    <OriginDialog onClose={onClose} ariaLabel={title}>
      {(close) => (
        <>
          <header>
            <h2>{title}</h2>
          </header>
          <p>{t('templates.unarchiveInArchived.body', { project: owningProjectName })}</p>
          <footer className="grid gap-2">
            <Button
              look="main"
              onClick={() => {
                // Project and archived state change in one patch, so the task is at no point
                // active inside the archived project.
                updateTemplate(templateId, { projectId: DEFAULT_PROJECT_ID, archived: false });
                close();
              }}
            >
              {t('templates.unarchiveInArchived.move', { default: label })}
            </Button>
            <Button
              onClick={() => {
                cloneTemplateToDefault(templateId);
                close();
              }}
            >
              {t('templates.unarchiveInArchived.clone', { default: label })}
            </Button>
            <Button look="bare" autoFocus onClick={close}>
              {t('templates.unarchiveInArchived.cancel')}
            </Button>
          </footer>
        </>
      )}
    </OriginDialog>
  );
}
