/*
 * Shows the world of a tier and, when the tier changes, keeps the old scene beneath the new one
 * while the two change over. The hooks feed `World`: one finds the background, one the visible
 * elements, one their pictures, and `useLeaving` remembers the scene of the last render. Cached or
 * passed pictures bridge the time until the fetched ones arrive. Answers that come after their
 * effect was cleaned up are dropped.
 */
import { useEffect, useRef, useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import type { JourneyElementData } from '../../../../shared/media/scenes';
import { useTovrin } from '../../store/index';
import { fetchElement, fetchWorld, readCachedJourneyScene, visibleElements } from '../../store/worlds';
import { useForAWhile } from '../kit/useForAWhile';
import { useBackgroundFrozen } from './AvatarBackground';
import { SceneStack } from './SceneStack';
import { useMotionActive } from './useMotionActive';

const TIER_TRANSITION_MS = 1250;

interface Scene {
  sceneUrl: string | null | undefined;
  elements: readonly JourneyElementData[];
}

interface WorldProps {
  tier: number;
  /** Its picture, where that is known already. */
  image?: string | null;
  /** Something lies over it. */
  hold?: boolean;
}

/** The world of a tier with what the user has reached in it. Another one takes its place softly. */
export function World({ tier, image, hold = false }: WorldProps) {
  const sceneUrl = usePicture(tier) ?? image;
  const elements = useElements(tier);
  const elementUrls = useElementUrls(elements);
  const leaving = useLeaving(tier, { sceneUrl, elements });
  const active = useMotionActive() && !hold;
  // Both stacks share one map of pictures. It keeps the entries of the former tier, so the leaving
  // elements still find theirs.
  const shared = { elementUrls, active };
  return (
    <div className="absolute inset-0 overflow-hidden" aria-hidden="true">
      {leaving?.sceneUrl && <SceneStack {...shared} {...leaving} sceneUrl={leaving.sceneUrl} phase="out" />}
      {sceneUrl && (
        <SceneStack key={tier} {...shared} sceneUrl={sceneUrl} elements={elements} phase={leaving ? 'in' : 'static'} />
      )}
      <div className="world-scrim" />
    </div>
  );
}

function usePicture(tier: number): string | undefined {
  const world = useTovrin((state) => state.journeyTiers.find((one) => one.tier === tier));
  const isLoaded = useTovrin((state) => state.journeyTiers.length > 0);
  // An empty list counts as not loaded. A failed load is swallowed here, and the world then stays
  // with its cached or passed picture.
  useEffect(() => {
    if (!isLoaded)
      void useTovrin
        .getState()
        .loadJourney()
        .catch(() => undefined);
  }, [isLoaded]);
  // The tier is stored beside the address, so that a picture of the former tier is never returned
  // for the new one.
  const [picture, setPicture] = useState(() => ({ tier, url: readCachedJourneyScene(tier) }));
  // Set while rendering, not in an effect: React renders again at once, before the old picture
  // could be painted under the new tier.
  if (picture.tier !== tier) setPicture({ tier, url: readCachedJourneyScene(tier) });
  const { url, version, hdVersion } = world?.image ?? {};
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another picture is fetched, not one for each answer.
  useEffect(() => {
    if (!world) return;
    let isLate = false;
    // An empty answer leaves the cached picture standing.
    void fetchWorld(world).then((url) => {
      if (url && !isLate) setPicture({ tier, url });
    });
    return () => {
      isLate = true;
    };
  }, [tier, url, version, hdVersion]);
  return picture.tier === tier ? picture.url : undefined;
}

/**
 * The shallow comparison matters: the `[]` is a new array at each call and would otherwise count
 * as a change each time.
 */
const useElements = (tier: number): readonly JourneyElementData[] =>
  useTovrin(
    useShallow((state) => {
      const world = state.journeyTiers.find((one) => one.tier === tier);
      return world ? visibleElements(world, state) : [];
    }),
  );

/** Pictures as they arrive, by the ids of what they show. */
function useElementUrls(elements: readonly JourneyElementData[]): Readonly<Record<number, string>> {
  const [urls, setUrls] = useState<Record<number, string>>({});
  // Sorted, so that order alone fetches nothing: id 3 in version 2 and id 1 in version 5 give "1
  // 5,3 2" either way round.
  const wanted = elements
    .map(({ id, asset }) => `${id} ${asset?.version}`)
    .sort()
    .join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: fetched anew only when others are wanted.
  useEffect(() => {
    let isLate = false;
    for (const element of elements) {
      void fetchElement(element).then((url) => {
        // The same map is handed back when the address is known already, which spares a render.
        if (url && !isLate) setUrls((all) => (all[element.id] === url ? all : { ...all, [element.id]: url }));
      });
    }
    return () => {
      isLate = true;
    };
  }, [wanted]);
  return urls;
}

/** The scene that stood there before, for as long as it takes to go. */
function useLeaving(tier: number, now: Scene): Scene | undefined {
  const frozen = useBackgroundFrozen();
  const last = useRef({ tier, scene: now });
  const [leaving, setLeaving] = useForAWhile<Scene>(TIER_TRANSITION_MS);
  const before = last.current;
  // On the first render both tiers are equal, so nothing leaves. Frozen, or without an old
  // picture, the new scene simply replaces the old.
  if (before.tier !== tier && !frozen && before.scene.sceneUrl) setLeaving(before.scene);
  // Written after the comparison and on each render: a change of tier is noticed once, and the
  // scene kept is the latest one shown.
  last.current = { tier, scene: now };
  return leaving;
}
