import { useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { badgeHue } from '../badges/AchievementIcon';
import { ElementArt } from '../journey/ElementArt';
import { useWorlds } from '../journey/useWorlds';
import { Button } from '../kit/Button';
import { elementPicture, useThumb } from '../scenes/thumbs';
import { ArtSky } from '../sky/art/frames';
import { Celebration } from './Celebration';
import { elementForLevel } from './levelArt';
import { CEREMONY, useCeremony } from './useCeremony';

/** A new level, with what it brings to the user's sky. */
export function LevelUpCeremony() {
  const t = useT();
  const { pending, shown, open, close } = useCeremony('level');
  const { worlds, pending: coming } = useWorlds(pending === null ? 'later' : 'once');
  if (!shown) return null;
  const view = () => {
    useTovrin.getState().goToPage('journey', { level: shown });
    close();
  };
  const element = elementForLevel(worlds, shown);
  return (
    <Celebration
      open={open}
      onClose={close}
      risen={<LevelArt key={`${shown} ${element?.id ?? coming}`} element={element} coming={coming} />}
      sky={214}
      kind={t('ceremony.levelUp', { level: shown })}
      hue={badgeHue(CEREMONY)}
      title={t('ceremony.discovered')}
      about={t('ceremony.discoveredBlurb')}
      buttons={
        <>
          <Button onClick={view}>{t('ceremony.viewInJourney')}</Button>
          <Button look="main" onClick={close}>
            {t('ceremony.continue')}
          </Button>
        </>
      }
    />
  );
}

/** Nobody waits longer for a picture. */
const PATIENCE_MS = 4250;

interface LevelArtProps {
  element: ReturnType<typeof elementForLevel>;
  /** The journey is still on its way. */
  coming: boolean;
}

function LevelArt({ element, coming }: LevelArtProps) {
  const { url, settled } = useThumb(element ? elementPicture(element) : null);
  const [late, setLate] = useState(false);
  const waits = !url && (element ? !settled : coming);
  useEffect(() => {
    if (!waits) return;
    const timer = setTimeout(() => setLate(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [waits]);
  const art = late || (!url && !waits) ? 'fallback' : url ? 'ready' : 'loading';
  return (
    <ArtSky className="level-art" data-level-art={art}>
      {art === 'ready' && element && url && <ElementArt el={element} url={url} fit="72%" />}
      {art === 'fallback' && (
        <svg className="level-star" viewBox="0 0 48 48" aria-hidden="true">
          <path d="M24 3L28.2 19.8 45 24 28.2 28.2 24 45 19.8 28.2 3 24 19.8 19.8z" />
        </svg>
      )}
    </ArtSky>
  );
}
