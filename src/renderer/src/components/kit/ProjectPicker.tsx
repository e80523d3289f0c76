/*
 * Shows a task's project as a chip that, when pressed, opens a dialog to choose another or make a
 * new one. The chosen id goes to the owner through the handler and returns as a prop; only whether
 * the dialog is open is kept here. Names pass through the same label function on the chip and in
 * the list.
 */
import { useState } from 'react';
import { DEFAULT_PROJECT_ID } from '../../../../shared/tags';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from './Icon';
import { type Labelled, projectLabel } from './labels';
import { PickDialog } from './PickDialog';
import { Press } from './Press';
import { useChip } from './useChip';

interface ProjectPickerProps {
  /** The default project without it. */
  projectId: string | undefined;
  onChange: (id: string) => void;
  readOnly?: boolean;
  /** In place of the user's own. */
  projects?: readonly Labelled[];
  allowCreate?: boolean;
  z?: number;
}

/** The project of a task, and the dialog that chooses it. */
export function ProjectPicker({
  projectId = DEFAULT_PROJECT_ID,
  onChange,
  readOnly,
  projects,
  allowCreate = true,
  z,
}: ProjectPickerProps) {
  const t = useT();
  const own = useTovrin((state) => state.projects);
  const library = projects ?? own;
  const [open, setOpen] = useState(false);
  const find = (wanted: string) => library.find(({ id }) => id === wanted);
  // An id that is not in the library shows the default project instead; the result is still
  // undefined when the library lacks that one too, so both chips below have a text for it.
  const project = find(projectId) ?? find(DEFAULT_PROJECT_ID);
  const style = useChip(project?.color);

  const content = (name: string) => (
    <>
      <Icon name="projects" size={12} />
      <span>{name}</span>
    </>
  );

  // The hooks all stand above this return, so that their order stays the same when readOnly
  // changes.
  if (readOnly) {
    return (
      <span className="chip is-solved" style={style}>
        {content(project ? projectLabel(t, project) : '?')}
      </span>
    );
  }
  return (
    <>
      <Press className="chip is-solved" style={style} tip={t('projects.assign')} onClick={() => setOpen(true)}>
        {content(project ? projectLabel(t, project) : t('projects.default'))}
      </Press>
      {open && (
        <PickDialog
          title={t('projects.assign')}
          items={library.map((one) => ({ ...one, name: projectLabel(t, one), chosen: one.id === projectId }))}
          onPick={(id, close) => {
            onChange(id);
            close();
          }}
          placeholder={allowCreate ? t('projects.newPlaceholder') : undefined}
          onCreate={(name, close) => {
            // The store makes the project first and gives back its id, which then goes the way of
            // a picked one.
            onChange(useTovrin.getState().createProject(name));
            close();
          }}
          z={z}
          onClose={() => setOpen(false)}
        />
      )}
    </>
  );
}
