import { useEffect } from 'react';
import { create } from 'zustand';
import type { CatalogKey, Translate, Vars } from '../../../../i18n/translate';
import { coop } from './coop';

/** How long a shared sky runs, in hours: the service says so, and every text that names it follows. */

/** The length that holds until the service tells another. */
const SHIPPED_WINDOW_HOURS = 24;

const isWindow = (hours: unknown): hours is number => Number.isInteger(hours) && (hours as number) > 0;
const windowHoursOf = (hours: unknown): number => (isWindow(hours) ? hours : SHIPPED_WINDOW_HOURS);

/** It is the same for everybody, and outlives a change of user. */
const useWindow = create<{ hours?: number }>()(() => ({}));

coop.use.subscribe(({ value }) => {
  const hours = value?.windowHours;
  if (isWindow(hours) && hours !== useWindow.getState().hours) useWindow.setState({ hours });
});

export const currentWindowHours = (): number => windowHoursOf(useWindow.getState().hours);

let asking = false;

/** A screen that names the window before any has read the skies asks for it, once. */
export function useCoopWindowHours(): number {
  const hours = useWindow((state) => state.hours);
  useEffect(() => {
    if (hours !== undefined || asking || coop.use.getState().value) return;
    asking = true;
    coop.read().catch(() => {
      asking = false;
    });
  }, [hours]);
  return windowHoursOf(hours);
}

/** The texts that have a form for each kind of window: `Days`, `Hours`. */
type Windowed = Extract<CatalogKey, `${string}Days`> extends `${infer Base}Days` ? Base : never;
/** It has one other form, which names no number. */
const PLAIN = 'constellation.info.duo.end';

export type WindowKey = (Windowed & CatalogKey) | typeof PLAIN;

/** The text as it reads with this window. */
export function tWindow(t: Translate, base: WindowKey, window: number): string {
  const say = t as (key: string, vars?: Vars) => string;
  const hours = windowHoursOf(window);
  if (hours === SHIPPED_WINDOW_HOURS) return say(base);
  if (base === PLAIN) return say(`${base}Window`);
  return hours % 24 === 0 ? say(`${base}Days`, { n: hours / 24 }) : say(`${base}Hours`, { n: hours });
}
