import { type Ref, useState } from 'react';
import type { Day } from '../../../../shared/days';
import type { Template } from '../../../../shared/templates';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { useSuggestSteps } from '../ai/suggestSteps';
import { useToast } from '../kit/toasts';
import type { GripHandlers } from '../kit/useOrder';
import { type CardLibrary, TemplateCardView } from './TemplateCardView';
import { splitTemplatePatch } from './templatePatch';
import { UnarchiveInArchivedDialog } from './UnarchiveInArchivedDialog';

/** The props that all cards of a list have in common. */
export interface CardSetting {
  library: CardLibrary;
  today: Day;
  /** Today is off: nothing is added to it. */
  resting: boolean;
  /** The tag whose page this is. */
  inheritTagId: string | undefined;
}

export interface TemplateCardProps {
  ref: Ref<HTMLLIElement>;
  template: Template;
  setting: CardSetting;
  /** None for one that is archived. */
  grip: GripHandlers | undefined;
  leaving: boolean;
  /** The user is led to it … */
  defaultOpen: boolean;
  /** … and is to see it now. */
  shown: boolean;
  onRemove: (id: string) => void;
}

/** One of the user's own recurring tasks. */
export function TemplateCard({ template, setting, leaving, shown, onRemove, ...row }: TemplateCardProps) {
  const { id, title, archived = false, projectId } = template;
  const { library, today, resting, inheritTagId } = setting;
  const t = useT();
  const toast = useToast();
  const owner = library.projects.find((project) => project.id === projectId);
  const [asks, setAsks] = useState(false);
  const act = useTovrin.getState();
  const suggest = useSuggestSteps(template, (steps) => {
    // As it is by now: the user may have gone on meanwhile.
    const { chunks = [] } = useTovrin.getState().templates.find((one) => one.id === id) ?? {};
    const [first, ...others] = steps;
    const marked = chunks.length === 0 && first && inheritTagId ? [withTag(first, inheritTagId), ...others] : steps;
    act.updateTemplate(id, { chunks: [...chunks, ...marked] });
  });
  return (
    <>
      <TemplateCardView
        {...row}
        template={template}
        archived={archived}
        library={library}
        today={today}
        onPatch={(patch) => {
          const { recurrence, rest } = splitTemplatePatch(patch);
          if (recurrence) act.updateTemplateRecurrence(id, recurrence);
          if (rest) act.updateTemplate(id, rest);
        }}
        onArchiveToggle={(next) =>
          owner?.archived && !next ? setAsks(true) : act.updateTemplate(id, { archived: next })
        }
        onAddToToday={async () => {
          // A list that could not be read keeps nothing.
          if (!act.hasRead('tasks')) return toast(t('error.generic'), 'error');
          act.addTemplateToToday(template);
          if (await act.isSaved()) toast(t('templates.addedToast', { title }));
        }}
        addToTodayBlocked={resting}
        onDuplicate={() => act.duplicateTemplate(id)}
        onDelete={() => onRemove(id)}
        onSuggestSteps={suggest}
        inheritTagId={archived ? undefined : inheritTagId}
        className={`${leaving ? 'is-leaving' : ''} ${shown ? 'is-shown' : ''}`}
      />
      {asks && (
        <UnarchiveInArchivedDialog
          templateId={id}
          owningProjectName={owner?.name ?? ''}
          onClose={() => setAsks(false)}
        />
      )}
    </>
  );
}

const withTag = <Step extends { tags?: string[] }>(step: Step, tag: string): Step => ({
  ...step,
  tags: [...new Set([...(step.tags ?? []), tag])],
});
