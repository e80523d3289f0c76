import type { CSSProperties } from 'react';
import type { Aspect } from '../../../../shared/progression/document';
import type { IconName } from './icons';

/** A colour for dark ground, and its deep sister for light. */
export type Tint = CSSProperties & { '--hue': string; '--dye': string };
const tint = (hue: string, dye: string) => ({ '--hue': hue, '--dye': dye }) as Tint;

export const ORANGE = tint('#fb923c', '#b8460b');
export const AMBER = tint('#fbbf24', '#935c00');
export const EMERALD = tint('#34d399', '#0a7350');
export const ROSE = tint('#fb7185', '#be123c');
export const ICE = tint('#38bdf8', '#0369a1');

export const TRACK_ICON: Readonly<Record<Aspect, IconName>> = {
  mind: 'track_mind',
  body: 'track_body',
  discipline: 'track_discipline',
  bond: 'track_bond',
  social: 'track_social',
};

export const TRACK_TINT: Readonly<Record<Aspect, Tint>> = {
  mind: tint('#fcd34d', '#8a6100'),
  body: ORANGE,
  discipline: tint('#22d3ee', '#0b7285'),
  bond: ROSE,
  social: EMERALD,
};
