import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { useTaskSteps } from '../ai/suggestSteps';
import { useArrivals } from '../ai/useArrivals';
import { TagPicker } from '../kit/TagPicker';
import { useOrder } from '../kit/useOrder';
import { AddStep } from './AddStep';
import { LockedHint } from './LockedHint';
import { StepRow } from './StepRow';
import type { TaskCardProps } from './TaskCard';

type TaskBodyProps = Pick<TaskCardProps, 'task' | 'mode' | 'first'> & { locked: boolean };

/** The part that unfolds below a task: its steps, or its own tags while it has none. */
export function TaskBody({ task, mode, first, locked }: TaskBodyProps) {
  const { id, chunks, tags = [], templateId } = task;
  const t = useT();
  const { reorderChunks, setTaskTags, addChunk } = useTovrin.getState();
  const ids = chunks.map((chunk) => chunk.id);
  const { suggest, arrival } = useArrivals(ids, useTaskSteps(task));
  const { row, grip } = useOrder(ids, (chunkId, over) => reorderChunks(id, chunkId, over));
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: a click beside the steps is none on the task.
    // biome-ignore lint/a11y/useKeyWithClickEvents: see above.
    <div className="steps" onClick={(event) => event.stopPropagation()}>
      {chunks.length > 0 ? (
        <ul>
          {chunks.map((chunk, index) => (
            <StepRow
              key={chunk.id}
              style={arrival(chunk.id)}
              ref={row(chunk.id)}
              taskId={id}
              chunk={chunk}
              mode={mode}
              locked={locked}
              grip={grip}
              tour={first && index === 0 ? 'time' : undefined}
            />
          ))}
        </ul>
      ) : (
        (!locked || tags.length > 0) && (
          <TagPicker tagIds={tags} onChange={(next) => setTaskTags(id, next)} readOnly={locked} />
        )
      )}
      {locked ? (
        <LockedHint templateId={templateId} />
      ) : (
        <AddStep
          label={t('today.addStep')}
          onAdd={(title) => addChunk(id, title)}
          clearsBlanks
          onSuggest={suggest}
          tour={first ? 'steps' : undefined}
        />
      )}
    </div>
  );
}
