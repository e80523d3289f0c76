import { type FormEvent, useState } from 'react';
import { LIBRARY_CAP } from '../../../../shared/tags';
import { useT } from '../../useT';
import { IconButton } from './IconButton';
import { type Labelled, NO_COLOR } from './labels';
import { OriginDialog } from './OriginDialog';
import { Row } from './Row';

/** As long as the name of a tag or project may be. */
export const NAME_LENGTH = 40;

interface PickDialogProps {
  title: string;
  items: readonly (Labelled & { chosen: boolean })[];
  /** Stands in place of the items while there are none. */
  none?: string;
  onPick: (id: string, close: () => void) => void;
  /** Of the field that makes a new one; without it there is none. */
  placeholder?: string;
  onCreate: (name: string, close: () => void) => void;
  z?: number;
  onClose: () => void;
}

/** Chooses from the tags or projects, or makes a new one. */
export function PickDialog({ title, items, none, onPick, placeholder, onCreate, z, onClose }: PickDialogProps) {
  const t = useT();
  const [name, setName] = useState('');
  const create = (event: FormEvent, close: () => void) => {
    event.preventDefault();
    // A submit in here must not reach the form that drew the dialog.
    event.stopPropagation();
    if (!name.trim()) return;
    setName('');
    onCreate(name.trim(), close);
  };
  return (
    <OriginDialog onClose={onClose} z={z} title={title} className="pick-dialog">
      {(close) => (
        <>
          <div className="pick-list">
            {items.length === 0 && <p className="muted">{none}</p>}
            {items.map((item) => (
              <Row
                key={item.id}
                icon={<span className="dot" style={{ color: item.color ?? NO_COLOR }} />}
                label={item.name}
                right={item.archived && <span className="chip">{t('projects.archivedTag')}</span>}
                current={item.chosen}
                onClick={() => onPick(item.id, close)}
              />
            ))}
          </div>
          {/* One more than the library holds would be lost. */}
          {placeholder && items.length < LIBRARY_CAP && (
            <form className="field" onSubmit={(event) => create(event, close)}>
              <input
                placeholder={placeholder}
                aria-label={placeholder}
                maxLength={NAME_LENGTH}
                value={name}
                onChange={({ target }) => setName(target.value)}
              />
              <IconButton type="submit" label={t('tags.addNew')} icon="add" className="small" />
            </form>
          )}
        </>
      )}
    </OriginDialog>
  );
}
