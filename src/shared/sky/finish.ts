import type { MomentType } from '../moments';
import { finite, record } from '../read';
import { type BuildOptions, buildConstellation } from './build';
import type { SkyMoment, SkyShape } from './sky';

/** The offer to finish a day's shape with starlight, once. */
export interface FinishOffer {
  eligible: boolean;
  /** Points that starlight would light. */
  available: number;
  distinctFamilies: number;
  focusMinutes: number;
  openKeySlots: number;
  /** The day was finished so already. */
  taken: boolean;
}

const FOCUS_TYPES: readonly string[] = ['focusTask', 'focusFree', 'focusGroup', 'coFocus'] satisfies MomentType[];

const RESCUE_MINUTES_PER_POINT = 10;
const RESCUE_MIN_FOCUS_MINUTES = 30;
const RESCUE_MIN_FAMILIES = 3;
export const FINISH_OFFER_FROM_HOUR = 18;

export function rescueAvailability(shape: SkyShape, moments: readonly SkyMoment[], options: BuildOptions): FinishOffer {
  const { mode = 'solo', rescued = 0 } = options;
  if (mode !== 'solo') {
    return { eligible: false, available: 0, distinctFamilies: 0, focusMinutes: 0, openKeySlots: 0, taken: false };
  }
  const { discovered, distinctFamilies, openKeySlots } = buildConstellation(shape, moments, options);
  const focusMinutes = moments
    .filter(({ type }) => FOCUS_TYPES.includes(type))
    .reduce((sum, { meta }) => sum + Math.max(0, finite(record(meta).minutes, 0)), 0);
  const taken = rescued > 0;
  const eligible =
    !taken &&
    !discovered &&
    distinctFamilies >= RESCUE_MIN_FAMILIES &&
    focusMinutes >= RESCUE_MIN_FOCUS_MINUTES &&
    openKeySlots > 0 &&
    Math.floor(focusMinutes / RESCUE_MINUTES_PER_POINT) >= openKeySlots;
  return { eligible, available: eligible ? openKeySlots : 0, distinctFamilies, focusMinutes, openKeySlots, taken };
}

/** The hour that clocks in this zone show, 0 to 23; the system's own for an empty or unknown zone. */
export function hourIn(ms: number, zone: string): number {
  try {
    const clock = new Intl.DateTimeFormat('en-GB', { hour: '2-digit', hourCycle: 'h23', timeZone: zone || undefined });
    return Number.parseInt(clock.format(ms), 10) % 24;
  } catch {
    return new Date(ms).getHours();
  }
}

export const finishOfferOpen = (ms: number, zone: string): boolean => hourIn(ms, zone) >= FINISH_OFFER_FROM_HOUR;
