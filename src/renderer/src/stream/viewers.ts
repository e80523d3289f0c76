import { endAll } from '../store/connect/source';
import { useTovrin } from '../store/index';

/** Viewers of the user's stream join in: the pet reacts to them, and their wishes are answered, each once. */
export function hearViewers(): () => void {
  const { twitch } = window.api;
  const { celebrate, setStreamSessionHat } = useTovrin.getState();
  return endAll(
    twitch.onReact(() => celebrate()),
    twitch.onSessionEnd(() => setStreamSessionHat(null)),
    twitch.onRedeem(async (redemption) => {
      const carriedOut = await import('./wishes').then(({ carryOut }) => carryOut(redemption)).catch(() => false);
      twitch.resolveRedemption(redemption.id, carriedOut);
    }),
  );
}
