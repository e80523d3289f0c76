import { flag, isRecord, number, word } from '../../../../../shared/read';

/** What the service tells of skies that several fill. It passes through the core unread: here it becomes sound. */

const STATES = ['active', 'discovered', 'failed', 'abandoned'] as const;
export type SharedState = (typeof STATES)[number];

/** A sky that two friends or a group fill, or have filled. */
export interface SharedSky {
  readonly id: number;
  readonly category: 'duo' | 'group';
  readonly state?: SharedState;
  /** The user has opened it since it ended. Until then the service keeps its geometry back. */
  readonly seen?: boolean;
  /** Either its lit stars or its whole shape. */
  readonly geometry?: unknown;
  readonly dotCount?: number;
  readonly seed?: number;
  readonly paletteKey?: string;
  /** The name that its users gave it. */
  readonly artName?: string;
  readonly note?: string;
  /** That of its shape, for eyes that have found it. */
  readonly shapeName?: string;
  /** Its words were taken down. */
  readonly redacted?: boolean;
  readonly showOnProfile?: boolean;
  readonly canName?: boolean;
  readonly startedAt?: string;
  readonly finishedAt?: string;
  readonly partnerName?: string;
  readonly partnerStranger?: boolean;
  readonly groupName?: string;
}

export const readState = (value: unknown): SharedState | undefined => STATES.find((state) => state === value);

/** Undefined for what is no sky at all; whatever else is broken is only missing. */
export function readSharedSky(value: unknown): SharedSky | undefined {
  if (!isRecord(value)) return undefined;
  const { id, category } = value;
  if (typeof id !== 'number' || (category !== 'duo' && category !== 'group')) return undefined;
  return {
    id,
    category,
    state: readState(value.state),
    seen: flag(value.seen),
    geometry: isRecord(value.geometry) ? value.geometry : undefined,
    dotCount: number(value.dotCount),
    seed: number(value.seed),
    paletteKey: word(value.paletteKey),
    artName: word(value.artName),
    note: word(value.note),
    shapeName: word(value.shapeName),
    redacted: flag(value.redacted),
    showOnProfile: flag(value.showOnProfile),
    canName: flag(value.canName),
    startedAt: word(value.startedAt),
    finishedAt: word(value.finishedAt),
    partnerName: word(value.partnerName),
    partnerStranger: flag(value.partnerStranger),
    groupName: word(value.groupName),
  };
}
