/*
 * Renders the form that adds a step by typing, with an optional button that asks for suggestions.
 * Typing is handled by useAdding, whose handlers are spread over the form, field and button, while
 * the wait for suggestions is tracked apart from it by useBusy. That wait changes only what is
 * shown around the field.
 */
import { useT } from '../../useT';
import { useAdding } from '../kit/AddField';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { Press } from '../kit/Press';
import { Skeleton } from '../kit/Skeleton';
import { useBusy } from '../kit/useBusy';

interface AddStepProps {
  label: string;
  onAdd: (title: string) => void;
  clearsBlanks?: boolean;
  /** Has steps suggested; ends when they are there, or when there are none. */
  onSuggest?: () => Promise<void>;
  tour?: string;
}

/** Adds a step to those above it, or has some suggested. */
export function AddStep({ label, onSuggest, tour, ...adding }: AddStepProps) {
  const t = useT();
  // Only onAdd and clearsBlanks are left in the rest object that arrives here; label, onSuggest
  // and tour are used by the markup directly.
  const { form, field, button } = useAdding(adding);
  // While suggestions are awaited, a placeholder row stands above the form and the icon button
  // gains visible text, which then names it in place of the aria-label.
  const { busy: thinking, run } = useBusy();
  return (
    <>
      {thinking && (
        <div className="step pl-7.5">
          <Skeleton className="h-2.5 w-3/5" rounded={5} />
        </div>
      )}
      <form className="step step-add" {...form} data-todaytour={tour}>
        <IconButton label={label} className="small" {...button}>
          <Icon name="add" size={14} />
        </IconButton>
        <input placeholder={label} aria-label={label} {...field} />
        {onSuggest && (
          <Press
            className={thinking ? 'btn btn-sm btn-bare' : 'icon-btn small'}
            tip={t('today.suggestSteps')}
            aria-label={thinking ? undefined : t('today.suggestSteps')}
            busy={thinking}
            onClick={() => run(onSuggest)}
          >
            <Icon name="ai" size={14} />
            {thinking && t('today.suggesting')}
          </Press>
        )}
      </form>
    </>
  );
}
