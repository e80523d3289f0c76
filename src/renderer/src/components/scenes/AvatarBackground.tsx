import { useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { usePageMark, useReducedMotion } from '../../pageMarks';
import { useTovrin } from '../../store/index';
import { usePalette } from '../../usePalette';
import { type BackdropState, buildPalettes } from './backdrop/palettes';
import { createSky, type Sky } from './backdrop/sky';

/** The user wants nothing to move behind the pet, or the system nowhere. */
export function useBackgroundFrozen(): boolean {
  const chosen = useTovrin((state) => state.staticBackground);
  return useReducedMotion() || chosen;
}

interface AvatarBackgroundProps {
  state: BackdropState;
  className?: string;
  /** The middle of its glow and rings, as shares of the box. */
  centerX?: number;
  centerY?: number;
  disableRing?: boolean;
  disableParticles?: boolean;
  /** One hue for all of it, `#rrggbb`, in place of the theme's. */
  accent?: string;
  /** Something lies over it. */
  hold?: boolean;
}

/** The light behind the pet while no scene stands there, in the colour and at the pace of the running period. */
export function AvatarBackground({
  state,
  className = '',
  centerX = 0.5,
  centerY = 0.4,
  disableRing = false,
  disableParticles = false,
  accent,
  hold = false,
}: AvatarBackgroundProps) {
  const theme = usePalette();
  const own = accent ?? (theme.accent || '#2dd4bf');
  const focus = accent ?? (theme.focus || '#9b7bff');
  const rest = accent ?? (theme.break || '#89aef0');
  const palettes = useMemo(() => buildPalettes(own, focus, rest), [own, focus, rest]);
  const frozen = useBackgroundFrozen();
  const unseen = usePageMark('data-unseen');
  const alone = usePageMark('data-alone');
  const options = {
    centerX,
    centerY,
    rings: !disableRing,
    stars: !disableParticles,
    frozen,
    watched: !(hold || unseen || alone),
  };
  const latest = useRef(options);
  latest.current = options;

  const box = useRef<HTMLDivElement>(null);
  const sky = useRef<Sky>(null);
  useLayoutEffect(() => {
    const element = box.current;
    if (!element) return;
    const drawn = createSky([...element.querySelectorAll('canvas')], latest.current);
    sky.current = drawn;
    const observer = new ResizeObserver(() => drawn.resize({ w: element.offsetWidth, h: element.offsetHeight }));
    observer.observe(element);
    return () => {
      observer.disconnect();
      drawn.end();
    };
  }, []);
  useLayoutEffect(() => sky.current?.become(palettes[state]), [palettes, state]);
  useEffect(() => sky.current?.set(latest.current), [...Object.values(options)]);
  return (
    <div ref={box} className={`pointer-events-none grid *:size-full *:[grid-area:1/1] ${className}`} aria-hidden="true">
      <canvas />
      <canvas />
    </div>
  );
}
