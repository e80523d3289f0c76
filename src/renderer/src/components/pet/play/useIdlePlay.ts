import { useEffect, useRef, useState } from 'react';
import { useTovrin } from '../../../store/index';
import { reducedMotion } from '../../kit/motion';
import type { HeldObjectMotion } from '../held/motion';
import { type IdleLine, type IdlePick, pickIdleLine, pickIdleObject, type Tastes } from './idlePlay';
import { cachedMotions, cachedTokenLines, loadMotions, loadTokenLines } from './loads';

/**
 * Left alone, the pet brings out one of its things, holds it for a while and says something about it.
 *
 *             0.9 s            30 s after it began,            0.42 s
 *   growing ───────▶ landed ─────────────────────────▶ leaving ───────▶ nothing in its hand
 *                            or when it may not play
 */
export interface IdlePlay extends IdlePick {
  phase: 'growing' | 'landed' | 'leaving';
  /** Said from the landing on. */
  line: IdleLine | null;
  motion: HeldObjectMotion | null;
}

type Range = readonly [from: number, to: number];
/** Until the first thing, from when the pet may play. */
const IDLE_FIRST_MS: Range = [40_000, 90_000];
/** From one thing to the next. */
const IDLE_GAP_MS: Range = [180_000, 360_000];
const IDLE_HOLD_MS = 30_000;
const IDLE_GROW_MS = 900;
const IDLE_SHRINK_MS = 420;
const between = ([from, to]: Range): number => from + Math.random() * (to - from);

/** So many things are not brought out again at once. */
const RECENT = 8;

export function useIdlePlay(enabled: boolean): IdlePlay | null {
  const lang = useTovrin((state) => state.lang);
  const [play, setPlay] = useState<IdlePlay | null>(null);
  const tastes = useTastes();
  const memory = useRef({ recent: [] as readonly string[], lines: new Map<string, string>() });

  useEffect(() => {
    if (!enabled || reducedMotion()) return;
    void loadTokenLines(lang);
    void loadMotions();
    const steps = new Set<ReturnType<typeof setTimeout>>();
    const after = (ms: number, step: () => void) => void steps.add(setTimeout(step, ms));
    const turn = (phase: IdlePlay['phase']) => setPlay((now) => now && { ...now, phase });

    function bringOut(): void {
      steps.clear();
      const { recent, lines } = memory.current;
      const said = cachedTokenLines(lang);
      const pick = said && pickIdleObject({ ...tastes.current, avoid: recent });
      if (!pick) {
        after(between(IDLE_GAP_MS), bringOut);
        return;
      }
      memory.current.recent = [pick.key, ...recent].slice(0, RECENT);
      const line = pickIdleLine(said, pick, lines.get(pick.key));
      if (line) lines.set(pick.key, line.text);
      setPlay({ ...pick, line, phase: 'growing', motion: cachedMotions()?.[pick.key] ?? null });
      after(IDLE_GROW_MS, () => turn('landed'));
      after(IDLE_HOLD_MS, () => turn('leaving'));
      after(IDLE_HOLD_MS + between(IDLE_GAP_MS), bringOut);
    }
    after(between(IDLE_FIRST_MS), bringOut);
    return () => {
      for (const step of steps) clearTimeout(step);
      turn('leaving');
    };
  }, [enabled, lang, tastes]);

  const leaves = play?.phase === 'leaving';
  useEffect(() => {
    if (!leaves) return;
    const gone = setTimeout(setPlay, IDLE_SHRINK_MS, null);
    return () => clearTimeout(gone);
  }, [leaves]);
  return play;
}

/**
 * The user's interests, and the keepsake that the pet gave them. Read anew only for another keepsake, and after a
 * welcome.
 */
function useTastes() {
  // A guest's is the one of their last welcome.
  const given = useTovrin(({ account }) => account?.signedIn && account.onboardingToken);
  const welcomed = useTovrin((state) => state.onboarded);
  const tastes = useRef<Tastes>({ pickedTopics: [] });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the welcome asks for the one and gives the other.
  useEffect(() => {
    let current = true;
    const { ai, prefs } = window.api;
    void Promise.allSettled([ai.getSettings(), prefs.get()]).then(([settings, kept]) => {
      if (!current) return;
      const pickedTopics = settings.status === 'fulfilled' ? settings.value.interestCategories : [];
      const here = kept.status === 'fulfilled' ? kept.value.onboardingToken : undefined;
      tastes.current = { pickedTopics, keepsake: given || (typeof here === 'string' ? here : undefined) };
    });
    return () => {
      current = false;
    };
  }, [given, welcomed]);
  return tastes;
}
