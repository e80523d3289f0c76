import { useCallback, useEffect, useState } from 'react';
import { capitalized } from '../../../../shared/letters';
import type { Category } from '../../../../shared/media/read';
import type { BackgroundScene, BackgroundsCatalogue } from '../../../../shared/media/scenes';
import { overallLevelFor } from '../../../../shared/progression/journey';
import { useTovrin } from '../../store/index';
import { onScopeSettled } from '../../sync/scope';
import { useAssetsOffline } from '../../useAssetsOffline';
import { useT } from '../../useT';
import { ApiErrorNotice } from '../kit/ApiErrorNotice';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { FullPage } from '../kit/ModalShell';
import { Segment } from '../kit/Segment';
import { Skeleton, SkeletonGrid } from '../kit/Skeleton';
import { TabSwitch } from '../kit/TabSwitch';
import { useBusy } from '../kit/useBusy';
import { useLong } from '../kit/useLong';
import { useModalGuard } from '../kit/useModalGuard';
import type { PageProps } from '../panel/ways';
import { useWays } from '../panel/ways';
import { BackgroundLoopDialog } from './BackgroundLoopDialog';
import { chooseScene } from './chooseScene';
import { pictureOf, SceneTile } from './SceneTile';
import { loadThumb } from './thumbs';
import './backgrounds.css';

/** The page on which the user chooses what stands behind the pet. */
export function BackgroundsView({ onClose }: PageProps) {
  useModalGuard();
  const t = useT();
  const { catalogue, failed, load } = useCatalogue();
  /** The category that is shown: it stays while another user's catalogue comes. */
  const [picked, pick] = useState<string>();
  const scenes = catalogue?.backgrounds.filter(({ themeKey }) => !themeKey) ?? [];
  return (
    <FullPage onBack={onClose}>
      <header className="page-head">
        <h1>{t('bg.title')}</h1>
        <Switches hasScenes={scenes.length > 0} isComing={!catalogue && !failed} />
      </header>
      {catalogue ? (
        <Scenes categories={catalogue.categories} scenes={scenes} picked={picked} onPick={pick} />
      ) : failed ? (
        <ApiErrorNotice error="I18N::error.network" onRetry={load} />
      ) : (
        <Coming />
      )}
    </FullPage>
  );
}

/** Reads it anew each time the page opens; until then the page shows the last one. */
function useCatalogue() {
  const catalogue: BackgroundsCatalogue | null = useTovrin((state) => state.backgroundsCatalog);
  const [failed, setFailed] = useState(false);
  const load = useCallback(() => {
    setFailed(false);
    const { loadBackgrounds } = useTovrin.getState();
    void loadBackgrounds()
      .catch(() => undefined)
      .then(() => setFailed(!useTovrin.getState().backgroundsCatalog));
  }, []);
  useEffect(() => {
    load();
    return onScopeSettled(load);
  }, [load]);
  // The pictures of another category are there when the user turns to it.
  useEffect(() => {
    for (const scene of catalogue?.backgrounds ?? []) {
      const picture = pictureOf(scene);
      if (picture && !scene.themeKey) void loadThumb(picture);
    }
  }, [catalogue]);
  return { catalogue, failed, load };
}

function Switches({ hasScenes, isComing }: { hasScenes: boolean; isComing: boolean }) {
  const t = useT();
  const themes = useTovrin((state) => state.defaultBackdrop);
  const still = useTovrin((state) => state.staticBackground);
  const turns = useTovrin((state) => state.backgroundLoop.length > 0);
  const [choosing, choose] = useState(false);
  const { setDefaultBackdrop, setStaticBackground } = useTovrin.getState();
  return (
    <>
      <IconButton
        label={t('bg.themeBackdrop.title')}
        icon="customize"
        pressed={themes}
        onClick={() => setDefaultBackdrop(!themes)}
      />
      <IconButton
        label={t('bg.staticMotion.title')}
        icon="streak_freeze"
        pressed={still}
        onClick={() => setStaticBackground(!still)}
      />
      {hasScenes && (
        <IconButton label={t('bg.loop.title')} icon="recurring" pressed={turns} onClick={() => choose(true)} />
      )}
      {isComing && <Skeleton className="size-8" rounded={8} />}
      {choosing && <BackgroundLoopDialog onClose={() => choose(false)} />}
    </>
  );
}

const CATEGORY_ORDER = ['journey', 'flow fields', 'scenes'];

function categoryRank(name: string): number {
  const rank = CATEGORY_ORDER.indexOf(name.trim().toLowerCase());
  return rank < 0 ? CATEGORY_ORDER.length : rank;
}

const capitals = (name: string, lang: string) =>
  name
    .split(' ')
    .map((word) => capitalized(word, lang))
    .join(' ');

interface ScenesProps {
  categories: readonly Category[];
  scenes: readonly BackgroundScene[];
  picked: string | undefined;
  onPick: (category: string) => void;
}

function Scenes({ categories, scenes, picked, onPick }: ScenesProps) {
  const t = useT();
  const filled = categories
    .filter(({ id }) => scenes.some(({ categoryId }) => categoryId === id))
    .sort((one, other) => categoryRank(one.name) - categoryRank(other.name));
  const shown = filled.find(({ id }) => String(id) === picked) ?? filled[0];
  if (!shown) return null;
  const key = String(shown.id);
  return (
    <>
      <Segment
        wide
        label={t('bg.title')}
        value={key}
        options={filled.map(({ id, name }) => ({ value: String(id), label: capitals(name, t.lang) }))}
        onChange={onPick}
      />
      <TabSwitch activeKey={key} order={filled.map(({ id }) => String(id))}>
        <div className="scene-tiles" role="tabpanel" aria-label={capitals(shown.name, t.lang)}>
          {scenes
            .filter(({ categoryId }) => categoryId === shown.id)
            .map((scene) => (
              <ImageCard key={scene.id} scene={scene} />
            ))}
        </div>
      </TabSwitch>
    </>
  );
}

function ImageCard({ scene }: { scene: BackgroundScene }) {
  const t = useT();
  const offline = useAssetsOffline();
  const applied = useTovrin((state) => state.background?.id === scene.id);
  const toJourney = useWays().wayTo('journey');
  const { busy, run } = useBusy();
  const { playable, isLeveling, tier } = scene;
  const locked = !playable;
  const pick = () => {
    if (!locked) void run(() => chooseScene(scene));
    else if (isLeveling && tier) toJourney({ tier });
  };
  const shut = (hasPicture: boolean, settled: boolean) => {
    if (locked) {
      return (
        <>
          <Icon name="lock" size={18} />
          {isLeveling && tier && t('bg.unlockLevel', { n: overallLevelFor(tier, 1) })}
        </>
      );
    }
    if (!offline || !settled || hasPicture || !scene.imageUrl) return undefined;
    return (
      <>
        <Icon name="download" size={18} />
        {t('net.needsInternet')}
      </>
    );
  };
  return (
    <SceneTile
      scene={scene}
      on={applied}
      busy={busy}
      // Nothing leads on from there.
      disabled={locked && !(isLeveling && tier)}
      shut={shut}
      badge={
        applied && (
          <span className="scene-applied">
            <Icon name="check" size={12} strokeWidth={2.6} />
            {t('bg.applied')}
          </span>
        )
      }
      onPress={pick}
    />
  );
}

/** In the shape of what is coming, so that nothing moves then. */
function Coming() {
  if (!useLong()) return null;
  return (
    <>
      <Skeleton className="h-9" rounded={18} />
      <SkeletonGrid cols={2} tile="aspect-video" rounded={14} gap={12} className="mt-4" />
    </>
  );
}
