import { refusalText } from '../../../store/others/coopRefusal';
import { currentWindowHours } from '../../../store/others/coopWindow';
import type { SharedSky } from '../../../store/others/sharedSky';
import { useT } from '../../../useT';
import { useToast } from '../../kit/toasts';
import type { ProfilePin } from '../art/heading';
import { togglePin, useWall } from '../gallery/wall';

/** Whether a sky that has ended is on the user's profile. Undefined while nobody has said so, and for one that has not. */
export function useSharedPin(id: number, sky: Pick<SharedSky, 'state' | 'showOnProfile'>): ProfilePin | undefined {
  const t = useT();
  const toast = useToast();
  const held = useWall(({ pins }) => pins.get(id)) ?? sky.showOnProfile;
  if (held === undefined || (sky.state !== 'discovered' && sky.state !== 'failed')) return undefined;
  const send = (on: boolean) => window.api.coop.profilePin(id, on);
  return {
    on: held,
    onToggle: () =>
      void togglePin(id, held, send).catch((error: unknown) =>
        toast(refusalText(t, error, {}, currentWindowHours()), 'warning'),
      ),
  };
}
