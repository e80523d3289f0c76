import { useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { usePageMark, useReducedMotion } from '../../pageMarks';
import { useTovrin } from '../../store/index';
import { usePalette } from '../../usePalette';
import type { Ground } from './backdrop/far';
import { type BackdropState, buildPalettes } from './backdrop/palettes';
import { createSky, type Sky } from './backdrop/sky';

/** The user wants nothing to move behind the pet, or the system nowhere. */
export function useBackgroundFrozen(): boolean {
  const chosen = useTovrin((state) => state.staticBackground);
  return useReducedMotion() || chosen;
}

/** As the styles of its place say. */
function groundOf(element: HTMLElement): Ground {
  const style = getComputedStyle(element);
  return {
    colors: [1, 2, 3, 4].map((at) => style.getPropertyValue(`--sky-${at}`)),
    strength: Number(style.getPropertyValue('--backdrop')),
  };
}

interface AvatarBackgroundProps {
  state: BackdropState;
  className?: string;
  /** The middle of its glow and rings, as a share of the height. */
  centerY?: number;
  disableRing?: boolean;
  disableParticles?: boolean;
  /** Something lies over it. */
  hold?: boolean;
}

/** The light behind the pet while no scene stands there, in the colour and at the pace of the running period. */
export function AvatarBackground({
  state,
  className = '',
  centerY = 0.4,
  disableRing = false,
  disableParticles = false,
  hold = false,
}: AvatarBackgroundProps) {
  const theme = usePalette();
  const own = theme.accent || '#2dd4bf';
  const focus = theme.focus || '#9b7bff';
  const rest = theme.break || '#89aef0';
  const palettes = useMemo(() => buildPalettes(own, focus, rest), [own, focus, rest]);
  const frozen = useBackgroundFrozen();
  const unseen = usePageMark('data-unseen');
  const alone = usePageMark('data-alone');
  const options = {
    centerY,
    rings: !disableRing,
    stars: !disableParticles,
    frozen,
    watched: !(hold || unseen || alone),
  };
  const latest = useRef(options);
  latest.current = options;

  const box = useRef<HTMLDivElement>(null);
  const canvas = useRef<HTMLCanvasElement>(null);
  const sky = useRef<Sky>(null);
  useLayoutEffect(() => {
    const [whole, place] = [box.current, box.current?.parentElement];
    if (!whole || !place || !canvas.current) return;
    const drawn = createSky(canvas.current, { ...latest.current, ground: groundOf(whole) });
    sky.current = drawn;
    const observer = new ResizeObserver(() =>
      drawn.resize({ w: whole.offsetWidth, h: whole.offsetHeight }, place.clientHeight),
    );
    observer.observe(whole);
    observer.observe(place);
    return () => {
      observer.disconnect();
      drawn.end();
    };
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each theme has its own.
  useLayoutEffect(() => {
    if (box.current) sky.current?.set({ ground: groundOf(box.current) });
  }, [theme]);
  useLayoutEffect(() => sky.current?.become(palettes[state]), [palettes, state]);
  useEffect(() => sky.current?.set(latest.current), [...Object.values(options)]);
  return (
    <div ref={box} className={`pointer-events-none ${className}`} aria-hidden="true">
      <canvas ref={canvas} className="w-full" />
    </div>
  );
}
