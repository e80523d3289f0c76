import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import type { IconName } from '../kit/icons';

interface StageSwitch {
  /** The room shows as the village; otherwise as the list of who is there. */
  asVillage: boolean;
  /** Of the button that leads to the other one. */
  icon: IconName;
  label: string;
  flip(): void;
}

/** The two ways in which a room can show, and the user's choice between them. */
export function useStageSwitch(): StageSwitch {
  const t = useT();
  const asVillage = useTovrin((state) => state.groupStage);
  const flip = () => useTovrin.getState().setPreferences({ groupStage: !asVillage });
  return asVillage
    ? { asVillage, icon: 'menu', label: t('focus.village.listMode'), flip }
    : { asVillage, icon: 'groups', label: t('focus.village.roomMode'), flip };
}
