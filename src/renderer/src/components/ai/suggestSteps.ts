import type { Translate } from '../../../../i18n/translate';
import type { ChunkSuggestion } from '../../../../shared/ai/request';
import { isComplete } from '../../../../shared/credit';
import type { Chunk, Task } from '../../../../shared/tasks';
import { useTovrin } from '../../store/index';
import { scopeCurrent, scopeTicket } from '../../sync/scope';
import { useT } from '../../useT';
import { existingTagNameSet } from '../kit/labels';
import { type ToastType, useToast } from '../kit/toasts';
import { type BreakDownOutcome, breakDownTask, resolveAiTagNames, tallyAiTags } from './breakDown';

type NewStep = Pick<Chunk, 'title' | 'minutes' | 'tags'>;

/** Has steps suggested for a task of the list, unless it is finished or gone before they come. */
export function useTaskSteps(task: Task): () => Promise<void> {
  const { id } = task;
  const { addChunk } = useTovrin.getState();
  return useSuggestSteps(
    task,
    (steps) => {
      for (const { title, ...more } of steps) addChunk(id, title, more);
    },
    () => useTovrin.getState().tasks.every((one) => one.id !== id || isComplete(one)),
  );
}

/**
 * Has steps suggested for a task or a recurring task, and says what became of it. `join` gets them when the answer is
 * there: by then the user may have changed others. Nobody waits for steps of what `isOver` since they were asked for.
 */
export function useSuggestSteps(
  { title, tags = [], chunks }: Pick<Task, 'title' | 'tags'> & { chunks: readonly NewStep[] },
  join: (steps: NewStep[]) => void,
  isOver = () => false,
): () => Promise<void> {
  const t = useT();
  const toast = useToast();
  return async () => {
    const { tags: library, lang, maybeAskAiFeedback } = useTovrin.getState();
    const nameOf = (id: string) => library.find((tag) => tag.id === id)?.name ?? [];
    const tagNames = tags.flatMap(nameOf);
    const existing = chunks.map((chunk) => chunk.title);
    const namesBefore = existingTagNameSet();
    const made: NewStep[] = [];
    const ticket = scopeTicket();
    const wasOver = isOver();
    const isWanted = () => scopeCurrent(ticket) && (wasOver || !isOver());
    /** The tags of one user are not made for the next. */
    function apply({ title, minutes, tags }: ChunkSuggestion): void {
      if (isWanted()) made.push({ title: title.trim(), minutes, tags: tags && resolveAiTagNames(tags) });
    }
    const outcome = await breakDownTask(
      { title, existing, tagNames, allTagNames: library.map((tag) => tag.name), locale: lang, apply },
      window.api.ai.complete,
    );
    if (!isWanted()) return;
    if (outcome.kind === 'added') join(made);
    if (outcome.kind !== 'added' || (await useTovrin.getState().isSaved())) toast(...said(outcome, namesBefore, t));
    if (outcome.kind !== 'added') return;
    void maybeAskAiFeedback({ title, existing, tags: tagNames, steps: outcome.steps.map((step) => step.title) });
  };
}

function said(outcome: BreakDownOutcome, namesBefore: ReadonlySet<string>, t: Translate): [string, ToastType] {
  switch (outcome.kind) {
    case 'failed':
      return [t('tasks.ai.failed'), 'error'];
    case 'refused':
      return [t(outcome.messageKey), outcome.tone];
    case 'nothing':
      return outcome.reason ? [outcome.reason, 'warning'] : [t('tasks.ai.atomic'), 'info'];
    case 'added': {
      const { reused, created } = tallyAiTags(outcome.tagNames, namesBefore);
      const tags = [
        reused > 0 && t('tasks.ai.tagsReused', { n: reused }),
        created > 0 && t('tasks.ai.tagsCreated', { n: created }),
      ].filter(Boolean);
      const parts = [t('tasks.ai.added', { n: outcome.steps.length }), tags.join(', ')].filter(Boolean);
      return [parts.join(' · '), 'success'];
    }
  }
}
