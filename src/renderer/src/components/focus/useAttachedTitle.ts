import { useTovrin } from '../../store/index';
import { targetOf } from '../../store/settlement';

/** The open task or step that a focus is for. */
export const useAttachedTitle = (): string | undefined =>
  useTovrin(({ tasks, activeId, currentDay }) => {
    const item = targetOf(tasks, activeId, currentDay);
    return item?.chunk ? `${item.task.title} · ${item.chunk.title}` : item?.task.title;
  });
