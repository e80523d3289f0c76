import type { Day } from '../days';
import type { Moment, MomentMeta } from '../moments';

/** How much of a sky the wellbeing nudges may light. */
export type Difficulty = 'gentle' | 'good' | 'great';

export interface SkyPoint {
  readonly x: number;
  readonly y: number;
  /** The shape is found when all key points are lit; the others fill it. */
  readonly role: 'key' | 'fill';
  readonly order: number;
  /** A lone star, such as an eye: no line touches it. */
  readonly detached?: boolean;
}

/** Two points of a shape, by their place in its list. */
export type SkyEdge = readonly [number, number];

/** A shape that is hidden in the sky of a day. */
export interface SkyShape {
  readonly shapeId: string;
  readonly viewBox: readonly number[];
  readonly points: readonly SkyPoint[];
  readonly colourCount: number;
  readonly difficulty?: Difficulty;
  readonly lines?: readonly SkyEdge[];
}

/** In the sky of two friends it also says whose it is. */
export interface SkyMoment extends Moment {
  readonly seat?: number;
}

export type DotMeta = Pick<MomentMeta, 'taskTitle' | 'friendName' | 'groupName' | 'aspect' | 'level'>;

/** A lit point, and the moment that lit it. */
export interface SkyDot extends SkyMoment {
  readonly pointIndex: number;
  readonly isKey: boolean;
  readonly meta?: DotMeta;
  /** Starlight: the user has finished the shape in the evening. */
  readonly rescued?: true;
}

export interface SkyLine {
  readonly a: number;
  readonly b: number;
  readonly color: string;
}

/** The shape as a day keeps it, with the seed that says which point is lit next. */
interface FrozenShape extends Partial<Omit<SkyShape, 'shapeId' | 'lines'>> {
  /** Empty until there is a shape. */
  readonly shapeId: string;
  readonly shapeLines?: readonly SkyEdge[];
  readonly seed?: number;
  /** Only until the real shape is there; another program of the account gave it. */
  readonly provisional?: boolean;
}

/** The sky of one calendar day, as it is kept and exchanged between devices. */
export interface SkyDay extends FrozenShape {
  readonly date: Day;
  readonly dots: readonly SkyDot[];
  readonly lines: readonly SkyLine[];
  readonly discovered: boolean;
  /** Discovered, and every other point is lit too. */
  readonly perfected: boolean;
  /** How many points starlight has lit. */
  readonly rescued?: number;
  /** The shape that the service was told to be found. */
  readonly retiredShapeId?: string;
  /** Empty once the user has removed it, as the name is: other devices have to hear of that. */
  readonly note?: string;
  /** When a note was first written by the AI. */
  readonly aiNoteAt?: number;
  readonly name?: string;
  readonly profileHidden?: boolean;
}

/** How the last question for a day's shape went. */
export interface SkyStatus {
  readonly kind: 'ok' | 'rate' | 'auth' | 'unavailable' | 'server' | 'offline';
  readonly reason?: 'not_ready' | 'exhausted';
  /** When the service is asked again, in milliseconds since the epoch; missing where only a sign-in helps. */
  readonly retryAt?: number;
}

/** Today's sky, and how the service answered while it has no shape, or has just got it. */
export type TodaysSky = SkyDay & { readonly secretStatus?: SkyStatus };

export interface SkyCatalogue {
  readonly unlocked: number;
  readonly total: number;
  readonly discovered: number;
  readonly endless: boolean;
}

/** The quotation that comes with a discovered sky. */
export interface SkyQuote {
  readonly name: string;
  readonly quoteId: number | null;
  readonly text: string | null;
  readonly author: string | null;
}

export const ART_NAME_MAX = 60;
