import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { badgeHue } from '../badges/AchievementIcon';
import { StageIcon } from '../journey/StageIcon';
import { useWorlds } from '../journey/useWorlds';
import { Button } from '../kit/Button';
import { useThumb, worldPicture } from '../scenes/thumbs';
import { Celebration } from './Celebration';
import { CEREMONY, useCeremony, useFreshScenes } from './useCeremony';

/** A new tier of the journey, with the scene that it opens. */
export function TierUpCeremony() {
  const t = useT();
  const { pending, shown, open, close } = useCeremony('tier');
  useFreshScenes(pending !== null);
  const { worlds } = useWorlds(pending === null ? 'later' : 'once');
  const world = worlds.find(({ tier }) => tier === shown);
  const { url } = useThumb(world ? worldPicture(world, true) : null);
  const scene = useTovrin(({ backgroundsCatalog }) =>
    backgroundsCatalog?.backgrounds.find(({ isLeveling, tier, playable }) => isLeveling && tier === shown && playable),
  );
  if (!shown) return null;
  const use = () => {
    if (scene) void useTovrin.getState().applyBackground(scene);
    close();
  };
  return (
    <Celebration
      open={open}
      onClose={close}
      risen={
        <span className="glows tier-orb" style={badgeHue(CEREMONY)}>
          <StageIcon stage={shown} size={52} />
        </span>
      }
      sky={148}
      kind={t('ceremony.tierUp')}
      hue={badgeHue(CEREMONY)}
      title={t('ceremony.nowA', { tier: t(`title.${shown}` as 'title.1') })}
      about={t('ceremony.blurb')}
      confetti={`tier:${shown}`}
      buttons={
        <>
          {scene && <Button onClick={use}>{t('ceremony.applyBackground')}</Button>}
          <Button look="main" onClick={close}>
            {t('ceremony.continue')}
          </Button>
        </>
      }
    >
      {url && <img className="tier-picture" src={url} alt="" draggable={false} />}
    </Celebration>
  );
}
