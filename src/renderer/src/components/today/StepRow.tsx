/*
 * Lays out one step as a list item and sends its edits to the store, addressed by the task's id
 * together with the step's own. Whether the step is done, whether it is locked and which list it
 * is in decide which controls appear. Order and position come from outside through the ref, grip
 * and style, so the row itself does no sorting.
 */
import type { CSSProperties, Ref } from 'react';
import type { Chunk } from '../../../../shared/tasks';
import { useTovrin } from '../../store/index';
import { EditableText } from '../kit/EditableText';
import { Grip } from '../kit/Grip';
import { TagPicker } from '../kit/TagPicker';
import { TimeInput } from '../kit/TimeInput';
import type { GripHandlers } from '../kit/useOrder';
import { CreditEdit } from './CreditEdit';
import type { ListMode } from './lists';
import { ChunkMenu } from './menus/ChunkMenu';
import { PlayButton } from './PlayButton';
import { TickBox } from './TickBox';

interface StepRowProps {
  ref: Ref<HTMLLIElement>;
  taskId: string;
  chunk: Chunk;
  mode: ListMode;
  /** Can only be looked at, as its task. */
  locked: boolean;
  /**
   * Spread onto the grip only while the row is not locked; a locked row shows a smaller grip
   * without handlers.
   */
  grip: GripHandlers;
  style: CSSProperties | undefined;
  /** The tour points at it. */
  tour: string | undefined;
}

/** One step of a task. Its tags stand in the line if there is room, else below the title. */
export function StepRow({ ref, taskId, chunk, mode, locked, grip, style, tour }: StepRowProps) {
  // The minutes may be undefined, in which case PlayButton falls back to 0 and is disabled.
  // Missing tags become an empty list, so a locked row without tags leaves the picker out.
  const { id, title, done, minutes, tags = [] } = chunk;
  // The selector yields a boolean, so the active mark moving between two other steps does not
  // re-render this row. A locked row is not marked even if its id matches.
  const active = useTovrin((state) => state.activeId === id) && !locked;
  // Read without subscribing, since only actions are taken here. A done step passes its whole
  // chunk to CreditEdit as the credit, and an open one gets the planned minutes to edit instead.
  const { toggleChunk, renameChunk, setChunkMinutes, setChunkTags, duplicateChunk, deleteChunk } = useTovrin.getState();
  return (
    <li
      ref={ref}
      className={`step ${done ? 'is-done' : ''} ${active ? 'is-active' : ''}`}
      style={style}
      aria-current={active || undefined}
      data-todaytour={tour}
    >
      <Grip of={title} size={locked ? 10 : 14} {...(!locked && grip)} />
      <TickBox title={title} checked={done} mode={mode} onChange={() => toggleChunk(taskId, id)} />
      <div className="step-text">
        <EditableText
          value={title}
          onSave={(text) => renameChunk(taskId, id, text)}
          className="step-title cut"
          readOnly={locked}
        />
        {(!locked || tags.length > 0) && (
          <TagPicker tagIds={tags} onChange={(ids) => setChunkTags(taskId, id, ids)} readOnly={locked} />
        )}
      </div>
      {done ? (
        <CreditEdit taskId={taskId} chunkId={id} credit={chunk} />
      ) : (
        <TimeInput minutes={minutes} onChange={(next) => setChunkMinutes(taskId, id, next)} readOnly={locked} />
      )}
      <span className="slot">{!done && mode === 'today' && <PlayButton id={id} minutes={minutes} />}</span>
      {locked ? (
        <span className="slot" />
      ) : (
        <ChunkMenu
          title={title}
          onRename={(text) => renameChunk(taskId, id, text)}
          onDuplicate={() => duplicateChunk(taskId, id)}
          onDelete={() => deleteChunk(taskId, id)}
        />
      )}
    </li>
  );
}
