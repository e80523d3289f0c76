import { isHandedOver } from '../start/mode';
import { endAll } from '../store/connect/source';
import { useTovrin } from '../store/index';
import { keep, readKept } from '../store/kept';

const HAT = 'tovrin.streamHat';

/** The hat is for the whole stream: the page of the next window has it too. */
function carryHat(): () => void {
  const { getState, subscribe } = useTovrin;
  if (isHandedOver()) getState().setStreamSessionHat(readKept(HAT));
  else keep(HAT, null);
  return subscribe(({ streamSessionHat: hat }, before) => hat !== before.streamSessionHat && keep(HAT, hat));
}

/** Viewers of the user's stream join in: the pet reacts to them, and their wishes are answered, each once. */
export function hearViewers(): () => void {
  const { twitch } = window.api;
  const { celebrate, setStreamSessionHat } = useTovrin.getState();
  return endAll(
    carryHat(),
    twitch.onReact(() => celebrate()),
    twitch.onSessionEnd(() => setStreamSessionHat(null)),
    twitch.onRedeem(async (redemption) => {
      const carriedOut = await import('./wishes').then(({ carryOut }) => carryOut(redemption)).catch(() => false);
      twitch.resolveRedemption(redemption.id, carriedOut);
    }),
  );
}
