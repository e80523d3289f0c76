import type { Translate } from '../../../../i18n/translate';
import { useTovrin } from '../../store/index';
import { LOOP_MAX_SEC, LOOP_MIN_SEC } from '../../store/preferences';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { OriginDialog } from '../kit/OriginDialog';
import { Slider } from '../kit/Slider';
import { SceneTile } from './SceneTile';

const fmtEvery = (t: Translate, seconds: number): string =>
  seconds < 60 ? t('unit.sShort', { n: seconds }) : t('unit.min', { n: Math.round((seconds / 60) * 100) / 100 });

/** Chooses the scenes that take turns behind the pet, in the order in which they are pressed. All of it holds at once. */
export function BackgroundLoopDialog({ onClose }: { onClose: () => void }) {
  const t = useT();
  const ids = useTovrin((state) => state.backgroundLoop);
  const seconds = useTovrin((state) => state.backgroundLoopSec);
  const catalogue = useTovrin((state) => state.backgroundsCatalog);
  const scenes = catalogue?.backgrounds.filter(({ playable, themeKey }) => playable && !themeKey) ?? [];
  const every = t('bg.loop.every', { v: fmtEvery(t, seconds) });
  const { setBackgroundLoop, setBackgroundLoopSec } = useTovrin.getState();
  return (
    <OriginDialog onClose={onClose} title={t('bg.loop.title')} className="loop-dialog">
      <p>{t('bg.loop.desc')}</p>
      <div className="loop-every">
        <span aria-hidden="true">{every}</span>
        <Slider
          label={every}
          value={seconds}
          min={LOOP_MIN_SEC}
          max={LOOP_MAX_SEC}
          step={30}
          onChange={setBackgroundLoopSec}
        />
      </div>
      {scenes.length === 0 && <p>{t('bg.loop.none')}</p>}
      <div className="scene-tiles is-small">
        {scenes.map((scene) => {
          const on = ids.includes(scene.id);
          return (
            <SceneTile
              key={scene.id}
              scene={scene}
              on={on}
              badge={
                on && (
                  <span className="scene-nth">
                    <Icon name="check" size={12} strokeWidth={2.8} />
                  </span>
                )
              }
              onPress={() => setBackgroundLoop(on ? ids.filter((id) => id !== scene.id) : [...ids, scene.id])}
            />
          );
        })}
      </div>
    </OriginDialog>
  );
}
