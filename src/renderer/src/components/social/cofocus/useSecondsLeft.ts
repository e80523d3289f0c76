import { useEffect, useState } from 'react';
import { pollCofocus } from '../../../store/cofocus';
import { useTickingNow } from '../../kit/useTickingNow';

/** Counts down what the service has told, and asks it again when nothing is left. `of` names what runs out. */
export function useSecondsLeft(seconds: number, of: string): number {
  const [told, setTold] = useState({ seconds: -1, of, end: 0 });
  if (told.seconds !== seconds || told.of !== of) setTold({ seconds, of, end: Date.now() + seconds * 1000 });
  const now = useTickingNow(true, 1000);
  const left = Math.min(seconds, Math.max(0, Math.ceil((told.end - now) / 1000)));
  const isOver = left === 0;
  useEffect(() => {
    if (isOver) void pollCofocus();
  }, [isOver]);
  return left;
}
