import { listeners } from '../../lib/listeners';
import { clamp, isNumber, numeric, record } from '../../shared/read';
import type { StreamPlan } from '../../shared/stream';
import type { PomodoroEngine } from '../timer/engine';
import type { StreamPreferences } from './preferences';

/** The plan of the stream, counted up by each focus that runs to its end. */
export interface Plan {
  current(): StreamPlan | null;
  /** Ends the plan without one. False when the new one is out of bounds: then nothing changes. */
  set(wanted: unknown): boolean;
  onChange(listener: () => void): () => void;
}

interface Parts {
  preferences: StreamPreferences;
  engine: Pick<PomodoroEngine, 'onFocusComplete'>;
}

/** A whole number within the bounds, also one that a text spells. */
function wholeWithin(value: unknown, low: number, high: number): number | undefined {
  const n = Math.round(numeric(value));
  return n === clamp(n, low, high) ? n : undefined;
}

function readPlan(stored: unknown): StreamPlan | null {
  const { blocks, focus, brk, startedAt, done } = record(stored);
  const isSound = [blocks, focus, brk, startedAt, done].every(isNumber);
  return isSound ? (stored as StreamPlan) : null;
}

export function createPlan({ preferences, engine }: Parts): Plan {
  const changes = listeners();
  const current = () => readPlan(preferences.read().streamPlan);
  function save(streamPlan: StreamPlan | null): void {
    preferences.save({ streamPlan });
    changes.call();
  }
  engine.onFocusComplete(() => {
    const plan = current();
    if (plan) save({ ...plan, done: plan.done + 1 });
  });
  return {
    current,
    set(wanted) {
      if (!wanted) {
        save(null);
        return true;
      }
      const { blocks, focus, brk } = record(wanted);
      const counted = {
        blocks: wholeWithin(blocks, 1, 24),
        focus: wholeWithin(focus, 1, 180),
        brk: wholeWithin(brk, 1, 60),
      };
      if (Object.values(counted).includes(undefined)) return false;
      save({ ...(counted as Pick<StreamPlan, 'blocks' | 'focus' | 'brk'>), startedAt: Date.now(), done: 0 });
      return true;
    },
    onChange: changes.add,
  };
}
