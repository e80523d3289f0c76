/*
 * Draws the pictures for the log reports as SVG from shared drawing shapes. `Thing` looks a
 * drawing up by name in `THINGS` and puts it into a `Drawn` of the asked size. Within a drawing
 * the order of the shapes matters, because later ones are painted over earlier ones.
 */
import type { ReactNode } from 'react';
import { Bent, Drawn, Full, Light, Oval, type Tone } from '../kit/drawn';

/**
 * The handle comes first so that the body covers its ends; the dark inside lies on the lighter rim
 * and leaves a ring of it showing.
 */
const Mug = () => (
  <>
    <Bent color="#e2726c" width={8} d="M62 50h9c9 0 14 5 14 12.5s-6 13-15 13h-8" />
    <Full tone="coral" d="M12 37v33c0 15 9 24 22 24h12c13 0 22-9 22-24V37z" />
    <Oval at={[40, 37]} r={[28, 8.5]} fill="#ffd5c8" />
    <Oval at={[40, 38.5]} r={[23, 5.8]} fill="#7a3f34" />
    <path fill="#b06a4c" d="M20 36.5a23 5.8 0 0 1 40 0a30 6 0 0 0-40 0z" />
    <Light width={4.5} d="M21 54v15c0 6 2 10 5 13" />
    <Bent color="#c9c3e6" opacity={0.6} d="M31 25c-5-6 5-9 0-16M47 25c-5-6 5-9 0-16" />
  </>
);

const Shoe = () => (
  <>
    <Full tone="sky" d="M9 79V46c0-5 4-7 8-5c7 4 14 4 20-1l8-7c3-2 6-2 8 1c6 10 14 18 25 21c11 3 16 9 16 24z" />
    <path fill="#dff1ff" d="M74 79c0-10 4-17 11-21c6 4 9 10 9 21z" />
    <Full tone="cream" d="M9 76h85c2 0 3 2 3 5c0 7-4 11-11 11H19C11 92 6 88 6 80c0-3 1-4 3-4z" />
    <Bent width={3.6} d="M45 46l9-7M52 54l9-7M60 61l8-7" />
    <path fill="#ffd45e" d="M28 51l2.6 5.4 6 .8-4.3 4.2 1 5.9-5.3-2.8-5.3 2.8 1-5.9-4.3-4.2 6-.8z" />
    <Light width={3.6} d="M15 50v10" />
  </>
);

/** A can of the tin telephone. It lies on its side, its mouth to the left. */
const Can = ({ tone, place }: { tone: Tone; place: string }) => (
  <g transform={place}>
    <Full tone={tone} d="M-16-16H14a4 16 0 0 1 0 32H-16z" />
    <Bent width={1.6} opacity={0.4} d="M-4-15.5a4 15.5 0 0 1 0 31M5-15.5a4 15.5 0 0 1 0 31" />
    <Oval at={[-16, 0]} r={[5, 16]} fill="#f4f2ff" />
    <Oval at={[-16, 0]} r={[3.4, 13]} fill="#4a4478" />
  </g>
);

/**
 * The string comes first, so the cans cover its ends. Transforms apply from right to left: the
 * lilac can is tilted, then flipped, then moved, which turns its mouth to the right.
 */
const Telephone = () => (
  <>
    <Bent color="#c78f4f" width={2.4} d="M44 29c26-8 38 14 14 18s-14 24 2 22" />
    <Can tone="coral" place="translate(29 33) rotate(-14)" />
    <Can tone="lilac" place="translate(73 67) scale(-1 1) rotate(14)" />
    <Light width={3} d="M23 21l13-3M68 57l12 3" />
  </>
);

/**
 * One scallop of the hem, 13 units to the left and back to the same height. The canopy is 80 wide:
 * 14 + 4 × 13 + 14. The light panel spans two scallops, from 60 to 34, and so meets the same
 * points.
 */
const HEM = 'c-4-4-9-4-13 0';

const Parasol = () => (
  <>
    <Full tone="cream" d="M14 92c6-9 22-13 38-13s32 4 36 13z" />
    <Bent color="#a86a45" width={4.6} d="M48 40l7 45" />
    <g transform="rotate(-9 47 40)">
      <Full tone="coral" d={`M7 46C8 23 25 8 47 8s39 15 40 38c-5-4-10-4-14 0${HEM}${HEM}${HEM}${HEM}c-4-4-9-4-14 0z`} />
      <path fill="#fff1dc" d={`M34 46C34 28 39 14 47 8c8 6 13 20 13 38${HEM}${HEM}z`} />
      <Oval at={[47, 7]} r={[3, 3]} fill="#fff1dc" />
      <Light width={3.6} d="M16 34c3-8 8-13 14-17" />
    </g>
  </>
);

/**
 * `satisfies` checks the values but keeps the four keys, from which `ThingName` is derived.
 */
const THINGS = { mug: Mug, shoe: Shoe, telephone: Telephone, parasol: Parasol } satisfies Record<
  string,
  () => ReactNode
>;
export type ThingName = keyof typeof THINGS;

/** One of the cans. */
const MIRRORED: readonly Tone[] = ['lilac'];

export function Thing({ name, size }: { name: ThingName; size: number }) {
  // Capitalised, or JSX would take it for an HTML tag.
  const Drawing = THINGS[name];
  return (
    <Drawn size={size} mirrored={MIRRORED}>
      <Drawing />
    </Drawn>
  );
}
