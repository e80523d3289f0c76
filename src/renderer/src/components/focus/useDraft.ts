import { useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { clamp } from '../../../../shared/read';
import type { TimerKind } from '../../../../shared/timer';
import { useTovrin } from '../../store/index';
import { MIN_MINUTES } from '../../store/preferences';
import { targetOf } from '../../store/settlement';

/** The longest that a single period is started with. */
const MAX_MINUTES = { focus: 180, break: 120 };

export interface Draft {
  /** With an item attached it is a focus, whatever was chosen. */
  kind: TimerKind;
  choose(kind: TimerKind): void;
  attached: boolean;
  minutes: number;
  min: number;
  max: number;
  /** Plans the attached item anew, if it has minutes of its own; otherwise it holds for the next start alone. */
  change(minutes: number): void;
}

/** The kind and length of the period that the next start begins. */
export function useDraft(most = MAX_MINUTES): Draft {
  const [chosen, choose] = useState<TimerKind>('focus');
  const { attached, planned } = useTovrin(
    useShallow(({ tasks, activeId, currentDay }) => {
      const item = targetOf(tasks, activeId, currentDay);
      return { attached: item !== undefined, planned: (item?.chunk ?? item?.task)?.minutes };
    }),
  );
  const kind = attached ? 'focus' : chosen;
  const offered = useTovrin((state) => (kind === 'break' ? state.breakLength : planned || state.focusLength));
  const [draft, setDraft] = useState({ kind, offered, minutes: offered });
  if (draft.kind !== kind || draft.offered !== offered) setDraft({ kind, offered, minutes: offered });

  // An item may be planned for longer: then less is one minute less too, and more is not less.
  const max = Math.max(most[kind], draft.minutes);
  return {
    kind,
    choose,
    attached,
    minutes: draft.minutes,
    min: MIN_MINUTES,
    max,
    change(wanted) {
      const minutes = clamp(wanted, MIN_MINUTES, max);
      const { tasks, activeId, currentDay, setTaskMinutes, setChunkMinutes } = useTovrin.getState();
      const item = targetOf(tasks, activeId, currentDay);
      if ((item?.chunk ?? item?.task)?.minutes === undefined) setDraft({ kind, offered, minutes });
      else if (item?.chunk) setChunkMinutes(item.task.id, item.chunk.id, minutes);
      else if (item) setTaskMinutes(item.task.id, minutes);
    },
  };
}
