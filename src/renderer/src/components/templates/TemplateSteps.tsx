/*
 * Renders the steps of one recurring task as an editable list and turns each change into a patch
 * of the whole `chunks` list. The rows carry ids from `useStepRows`; ordering, arrivals and the
 * row actions find a step by its id, and the ids are stripped again before `onPatch` is called.
 * While there are no steps, a tag picker for the task itself stands in the place of the list.
 */
import type { Template } from '../../../../shared/templates';
import { changeOne, insertAfter, moveTo } from '../../store/taskList';
import { useT } from '../../useT';
import { useArrivals } from '../ai/useArrivals';
import { EditableText } from '../kit/EditableText';
import { Grip } from '../kit/Grip';
import { TagPicker } from '../kit/TagPicker';
import { TimeInput } from '../kit/TimeInput';
import { useOrder } from '../kit/useOrder';
import { AddStep } from '../today/AddStep';
import { ChunkMenu } from '../today/menus/ChunkMenu';
import type { TemplateCardViewProps } from './TemplateCardView';
import { type StepRow, useStepRows } from './useStepRows';

type TemplateStepsProps = Pick<
  TemplateCardViewProps,
  'template' | 'library' | 'addStepLabel' | 'inheritTagId' | 'onPatch' | 'onSuggestSteps'
>;

/** The steps that every copy gets; without any, the tags of the recurring task itself. */
export function TemplateSteps({ template, library, inheritTagId, onPatch, ...props }: TemplateStepsProps) {
  const t = useT();
  // The patch holds the complete new list, so a change to one step still replaces `chunks` as a
  // whole. `edit` skips the patch when the change hands back the same array.
  const { rows, edit } = useStepRows(template.chunks, (chunks: Template['chunks']) => onPatch({ chunks }));
  const ids = rows.map(({ id }) => id);
  const { row, grip } = useOrder(ids, (id, over) => edit((rows) => moveTo(rows, id, over)));
  const { suggest, arrival } = useArrivals(ids, props.onSuggestSteps);
  // The patch is spread over the step, so a key given as undefined clears that field, as happens
  // when the last tag is taken off.
  const set = (id: string, patch: Partial<StepRow>) =>
    edit((rows) => changeOne(rows, id, (step) => ({ ...step, ...patch })));
  const add = (title: string) =>
    edit((rows) => {
      // Once there are steps, only their tags count: without it the first would take the task off the tag's own page.
      const tags = rows.length === 0 && inheritTagId ? [inheritTagId] : undefined;
      // This id serves the row only. The callback gets the latest rows, not the rendered ones, so
      // of two quick additions to an empty list only the first sees length 0 and takes the
      // inherited tag.
      return [...rows, { id: crypto.randomUUID(), title, tags }];
    });
  return (
    <div className="steps">
      {rows.length > 0 ? (
        <ul>
          {rows.map(({ id, title, minutes, tags = [] }) => (
            <li key={id} ref={row(id)} className="step" style={arrival(id)}>
              <Grip of={title} {...grip} />
              <div className="step-text">
                <EditableText value={title} onSave={(title) => set(id, { title })} className="step-title cut" />
                <TagPicker
                  tagIds={tags}
                  onChange={(next) => set(id, { tags: next.length > 0 ? next : undefined })}
                  {...library}
                />
              </div>
              <TimeInput minutes={minutes} onChange={(minutes) => set(id, { minutes })} />
              <ChunkMenu
                title={title}
                onRename={(title) => set(id, { title })}
                onDuplicate={() =>
                  edit((rows) => insertAfter(rows, id, (step) => ({ ...step, id: crypto.randomUUID() })))
                }
                onDelete={() => edit((rows) => rows.filter((step) => step.id !== id))}
              />
            </li>
          ))}
        </ul>
      ) : (
        <TagPicker tagIds={template.tags ?? []} onChange={(tags) => onPatch({ tags })} {...library} />
      )}
      <AddStep label={props.addStepLabel ?? t('today.addStep')} onAdd={add} onSuggest={suggest} />
    </div>
  );
}
