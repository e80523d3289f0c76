import { useTovrin } from '../../store/index';
import { useForAWhile } from './useForAWhile';

/** Stands for a private text, and does not tell how long that is. */
export const MASK = '••••••••';

const REVEAL_MS = 30_000;

/** The user shows their screen to others. */
export const useStreamerMode = (): boolean => useTovrin((state) => state.streamerMode);

/** For tooltips, labels and notifications: private texts are never in them. */
export function useMask(): (value: string | null | undefined) => string {
  const on = useStreamerMode();
  return (value) => (value && on ? MASK : (value ?? ''));
}

/** The same for somebody who may have said how they want to be called on air. */
export function useNameMask(): (name: string, streamName?: string) => string {
  const on = useStreamerMode();
  return (name, streamName) => (on ? streamName?.trim() || MASK : name);
}

/** Whether a hidden value is shown, for a while at most. */
export function useUnmask(on: boolean): { revealed: boolean; toggle: () => void } {
  const [revealed = false, setRevealed] = useForAWhile<boolean>(REVEAL_MS);
  if (revealed && !on) setRevealed(undefined);
  return { revealed: revealed && on, toggle: () => setRevealed((shown) => !shown || undefined) };
}
