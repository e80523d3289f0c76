/*
 * Shows the chosen tags as chips and, unless `readOnly`, a button that opens a dialog to toggle or
 * create tags. The selection belongs to the caller and no copy is kept here: a removed chip, a
 * picked item and a created tag all end in `onChange` with a complete new list of ids. The only
 * local state is whether the dialog is open.
 */
import { useState } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Icon } from './Icon';
import type { Labelled } from './labels';
import { PickDialog } from './PickDialog';
import { Press } from './Press';
import { useChip } from './useChip';

interface TagChipProps {
  tag: Labelled;
  onRemove?: () => void;
}

/**
 * A component of its own because `useChip` is a hook: called inside the `map` of the picker, the
 * number of hooks would change with the number of tags.
 */
function TagChip({ tag, onRemove }: TagChipProps) {
  const t = useT();
  return (
    <span className="chip is-solved" style={useChip(tag.color)}>
      <span className="dot" />
      <span>{tag.name}</span>
      {onRemove && (
        <Press
          className="chip-remove"
          tip={t('onboard.ai.removeTag')}
          aria-label={t('onboard.ai.removeTag')}
          onClick={onRemove}
        >
          <Icon name="close" size={10} strokeWidth={2.4} />
        </Press>
      )}
    </span>
  );
}

interface TagPickerProps {
  tagIds: readonly string[];
  /** Gets the whole new selection. */
  onChange: (ids: string[]) => void;
  readOnly?: boolean;
  /** In place of the user's own. */
  tags?: readonly Labelled[];
  allowCreate?: boolean;
  z?: number;
}

/** The tags of a task or step, and the dialog that chooses them. */
export function TagPicker({ tagIds, onChange, readOnly, tags, allowCreate = true, z }: TagPickerProps) {
  const t = useT();
  const own = useTovrin((state) => state.tags);
  const library = tags ?? own;
  const [open, setOpen] = useState(false);
  // Of a tag that is not there now, the id stays: it may come back.
  const chosen = library.filter(({ id }) => tagIds.includes(id));
  // Filters `tagIds` and not `chosen`, so an id without a tag in the library survives: with `x`
  // unknown, taking `a` out of `a, x, b` leaves `x, b`.
  const without = (id: string) => tagIds.filter((other) => other !== id);
  // Has to stay below the hooks, which must run in the same order on each render.
  if (readOnly && chosen.length === 0) return null;
  return (
    <span className="chips">
      {chosen.map((tag) => (
        <TagChip key={tag.id} tag={tag} onRemove={readOnly ? undefined : () => onChange(without(tag.id))} />
      ))}
      {!readOnly && (
        <Press className="chip chip-btn chip-add" aria-label={t('tags.add')} onClick={() => setOpen(!open)}>
          <Icon name="tags" size={12} />
          {chosen.length > 0 ? <Icon name="add" size={12} /> : t('tags.add')}
        </Press>
      )}
      {open && (
        <PickDialog
          title={t('tags.add')}
          none={t('tags.none')}
          items={library.map((tag) => ({ ...tag, chosen: tagIds.includes(tag.id) }))}
          onPick={(id) => onChange(tagIds.includes(id) ? without(id) : [...tagIds, id])}
          placeholder={allowCreate ? t('tags.newPlaceholder') : undefined}
          onCreate={(name) => {
            const id = useTovrin.getState().createTag(name);
            // An id that is in the selection already is not reported again, so it cannot stand
            // there twice.
            if (!tagIds.includes(id)) onChange([...tagIds, id]);
          }}
          z={z}
          onClose={() => setOpen(false)}
        />
      )}
    </span>
  );
}
