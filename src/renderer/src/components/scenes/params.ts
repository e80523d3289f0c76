import { pictureAddress } from '../../../../shared/media/read';
import { clamp, finite, type Json, own, record, text } from '../../../../shared/read';

/**
 * The readers of a preset's parameters. These come from the service and become part of styles: a value of another kind
 * counts as none, and colours, names and addresses are checked.
 */

export const num = (params: Json, name: string, otherwise: number, low = -Infinity, high = Infinity): number =>
  clamp(finite(own(params, name), otherwise), low, high);

export const wordOf = (params: Json, name: string): string => text(own(params, name));

export const on = (params: Json, name: string, otherwise = false): boolean => {
  const value = own(params, name);
  return typeof value === 'boolean' ? value : otherwise;
};

export function color(params: Json, name: string, otherwise: string): string {
  const value = wordOf(params, name);
  return /^[\w#%.,/() +-]+$/.test(value) && CSS.supports('color', value) ? value : otherwise;
}

export function blendMode(params: Json, name: string): string | undefined {
  const value = wordOf(params, name);
  return /^[a-z-]+$/.test(value) && CSS.supports('mix-blend-mode', value) ? value : undefined;
}

/** An image as styles write it; undefined for what is none. */
export function image(params: Json, name: string): string | undefined {
  const address = pictureAddress(own(params, name));
  return address && `url("${address}")`;
}

export interface Area {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** The part of the scene in which an overlay works. */
export function areaOf(value: unknown, otherwise: Area): Area {
  const given = record(value);
  const side = (name: keyof Area) => num(given, name, otherwise[name]);
  return { x: side('x'), y: side('y'), w: side('w'), h: side('h') };
}

export const region = (params: Json, otherwise: Area): Area =>
  areaOf(own(params, 'region') ?? own(params, 'band'), otherwise);
