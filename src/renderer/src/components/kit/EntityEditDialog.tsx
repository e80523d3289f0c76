import { useState } from 'react';
import { useT } from '../../useT';
import { Button } from './Button';
import { Collapse } from './Collapse';
import { ColorField } from './ColorField';
import { Icon } from './Icon';
import { IconButton } from './IconButton';
import { isEnter } from './keys';
import { NoColor } from './NoColor';
import { OriginDialog } from './OriginDialog';
import { NAME_LENGTH } from './PickDialog';

interface EntityEditDialogProps {
  isProject: boolean;
  name: string;
  /** What the user knows it as, where that is another text. */
  label?: string;
  color: string | undefined;
  /** Gets the name as it was typed: the caller decides what a blank one means. */
  onSave: (entity: { name: string; color: string | undefined }) => void;
  onClose: () => void;
}

/** Renames a tag or a project, and gives it a colour or none. */
export function EntityEditDialog({
  isProject,
  name: oldName,
  label = oldName,
  color: oldColor,
  onSave,
  onClose,
}: EntityEditDialogProps) {
  const t = useT();
  // The language may change meanwhile, and the label with it.
  const [unchanged] = useState(label);
  const [name, setName] = useState(label);
  const [color, setColor] = useState(oldColor);
  const [open, setOpen] = useState(false);
  const title = t(isProject ? 'filteredPage.editProject' : 'filteredPage.editTag');
  const save = (close: () => void) => {
    onSave({ name: name === unchanged ? oldName : name, color });
    close();
  };
  return (
    <OriginDialog onClose={onClose} z={70} title={title} className="max-w-[320px]">
      {(close) => (
        <>
          <div className="field mt-3 pl-1.5">
            <IconButton
              label={t('taskColor.set')}
              className="small"
              aria-expanded={open}
              onClick={() => setOpen(!open)}
              style={{ color }}
            >
              <Icon name="customize" size={16} className={color ? '' : 'opacity-40'} />
            </IconButton>
            <input
              // biome-ignore lint/a11y/noAutofocus: the name is what the dialog is opened for.
              autoFocus
              aria-label={title}
              maxLength={NAME_LENGTH}
              value={name}
              onChange={({ target }) => setName(target.value)}
              onKeyDown={(event) => isEnter(event) && save(close)}
            />
          </div>
          <Collapse open={open}>
            <div className="flex items-center justify-between py-2 text-muted text-xs">
              {t('taskColor.set')}
              <NoColor chosen={!color} onChoose={() => setColor(undefined)} />
            </div>
            <ColorField value={color} onChange={setColor} />
          </Collapse>
          <footer>
            <Button look="main" onClick={() => save(close)}>
              {t('filteredPage.editSave')}
            </Button>
          </footer>
        </>
      )}
    </OriginDialog>
  );
}
