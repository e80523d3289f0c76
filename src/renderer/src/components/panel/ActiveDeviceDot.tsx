import { useT } from '../../useT';
import { Tip } from '../kit/Tip';

interface ActiveDeviceDotProps {
  signedIn: boolean;
  syncOn: boolean;
  /** The sign-ins of this device and of the active one. */
  currentTokenId: number | null;
  activeTokenId: number | null;
}

/** Whether this is the device from which the pet speaks and the AI is asked. */
export function ActiveDeviceDot({ signedIn, syncOn, currentTokenId, activeTokenId }: ActiveDeviceDotProps) {
  const t = useT();
  if (!signedIn || !syncOn || currentTokenId === null || activeTokenId === null) return null;
  const which = currentTokenId === activeTokenId ? 'active' : 'inactive';
  return (
    <Tip text={t(`activeDevice.${which}Tooltip`)} className="flex-none self-center">
      <span className={`dot device-${which}`} role="img" aria-label={t(`activeDevice.${which}`)} />
    </Tip>
  );
}
