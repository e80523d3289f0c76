/*
 * Shows the pickers for tags, project and priority, first alone and then at the end of rows with
 * different colours. Loading the module fills the store with sample tags and projects, and the
 * component holds what is chosen. Since the pickers share that choice, a change in one place shows
 * in the others that read the same value.
 */
import { useState } from 'react';
import type { Priority } from '../../../../../shared/tasks';
import { useTovrin } from '../../../store/index';
import { FoldCard } from '../FoldCard';
import { PriorityBars } from '../PriorityBars';
import { PriorityPicker } from '../PriorityPicker';
import { ProjectPicker } from '../ProjectPicker';
import { TagPicker } from '../TagPicker';
import { Part, say } from './parts';

// Runs on import, before the component can render. The first values of `tagIds` and `projectId`
// below are ids from these lists, so change both together. One project is archived, to have that
// case among the choices.
useTovrin.setState({
  tags: [
    { id: 'deep', name: say('deep work'), color: '#2dd4bf' },
    { id: 'errands', name: say('errands'), color: '#fbbf24' },
    { id: 'reading', name: say('reading'), color: '#ef4444' },
  ],
  projects: [
    { id: 'default', name: 'Default' },
    { id: 'school', name: say('School'), color: '#38bdf8' },
    { id: 'home', name: say('Home'), color: '#fb923c' },
    { id: 'choir', name: say('Choir'), color: '#8b5cf6', archived: true },
  ],
});

const nothing = () => {};

export function Pickers() {
  const [tagIds, setTagIds] = useState<string[]>(['deep', 'errands', 'reading']);
  const [projectId, setProjectId] = useState<string>('school');
  // May also be undefined, which stands for a task without a priority.
  const [priority, setPriority] = useState<Priority | undefined>('medium');
  const project = <ProjectPicker projectId={projectId} onChange={setProjectId} />;
  // This element and `project` are placed both in the line and in each coloured row. React mounts
  // a separate picker at each place, so an open list belongs to one of them while the value is
  // common. The extra picker with an empty list stays empty, yet what is chosen there goes into
  // the same state.
  const tags = <TagPicker tagIds={tagIds} onChange={setTagIds} />;
  return (
    <Part
      title="Pickers"
      about="What a task is given. In a row with a colour of its own, chips and signs take inks that can be read there."
    >
      <div className="stack">
        <div className="line">
          {project}
          {tags}
          <TagPicker tagIds={[]} onChange={setTagIds} />
          <PriorityPicker priority={priority} onChange={setPriority} />
          <ProjectPicker projectId={projectId} onChange={nothing} readOnly />
        </div>
        <ul className="rows">
          {[undefined, '#7c83ff', '#a3e635', '#fb7185'].map((color) => (
            <FoldCard
              key={color ?? ''}
              title={say('Essay draft for Ms. Okafor')}
              color={color}
              open={false}
              end={
                <>
                  {tags}
                  {project}
                  {(['low', 'medium', 'high'] as const).map((level) => (
                    <PriorityBars key={level} priority={level} size={15} />
                  ))}
                  <PriorityPicker priority={priority} onChange={setPriority} />
                </>
              }
            >
              {null}
            </FoldCard>
          ))}
        </ul>
      </div>
    </Part>
  );
}
