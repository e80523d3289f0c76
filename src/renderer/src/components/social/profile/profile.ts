import { BRAND_PET, type PetLook, readPetLook } from '../../../../../shared/pet/look';
import { ASPECTS, type Aspect } from '../../../../../shared/progression/document';
import {
  clamp,
  count,
  finite,
  flag,
  type Id,
  isRecord,
  type Json,
  map,
  number,
  record,
  text,
  texts,
  word,
} from '../../../../../shared/read';
import { readDays } from '../../charts/trend';

/** The parts of a profile that its owner shows or hides. */
const PARTS = ['general', 'growth', 'charts', 'achievements'] as const;
export type ProfilePart = (typeof PARTS)[number];

export interface PetAge {
  readonly years: number;
  readonly months: number;
  readonly days: number;
}

/** Somebody, as far as they show themselves to the user. Facts that they don't show are missing. */
export interface UserProfile {
  readonly name: string;
  /** The program's own where they hide its look. */
  readonly pet?: PetLook;
  readonly petName?: string;
  readonly petAge?: PetAge;
  readonly online?: boolean;
  readonly focusing: boolean;
  /** The task that they focus on. */
  readonly working?: string;
  /** How the user stands to them: `self`, `friend`, `incoming`, `pending`, `none`, `blocked`, `blockedBy`. */
  readonly relation?: string;
  /** The friendship, or the request for one. */
  readonly friendshipId?: Id;
  readonly canRequest: boolean;
  /** The user has chosen not to look into the profiles of people in public groups. */
  readonly peekHidden: boolean;
  readonly can: Readonly<Record<ProfilePart, boolean>>;
  readonly locale?: string;
  readonly cheer_available_at?: string;
  readonly invitable?: boolean;
  readonly levelInfo?: Readonly<Record<'level' | 'title' | 'rank' | 'into' | 'span', number>>;
  readonly stats?: Readonly<
    Record<
      'currentStreak' | 'longestStreak' | 'focusMinutes' | 'sessions' | 'tasksDone' | 'subtasksDone' | 'daysTogether',
      number
    >
  >;
  /** The focus of the two together, by day in seconds. */
  readonly cofocus?: {
    readonly todaySeconds: number;
    readonly streak: number;
    readonly totalMinutes: number;
    readonly daily: Readonly<Record<string, number>>;
  };
  /** Between the two. */
  readonly cheers: { readonly received: number; readonly sent: number };
  readonly tracks: Readonly<Record<Aspect, number>>;
  /** In per cent, the way to the next level. */
  readonly trackProgress: Readonly<Record<Aspect, number>>;
  /** The badges that they have. */
  readonly achievements: readonly string[];
  readonly metricValues: Readonly<Record<string, number>>;
  /** In minutes, by day and by the hour of the clock. */
  readonly dailyFocus: Readonly<Record<string, number>>;
  readonly dailyBreak: Readonly<Record<string, number>>;
  readonly hourlyFocus: Readonly<Record<string, number>>;
}

const counts = <Name extends string>(value: unknown, names: readonly Name[]) =>
  isRecord(value)
    ? (Object.fromEntries(names.map((name) => [name, count(value[name])])) as Record<Name, number>)
    : undefined;

const byName = (value: unknown) => map(value, (amount) => number(amount));
const byTrack = (value: unknown, most = Number.MAX_SAFE_INTEGER) =>
  Object.fromEntries(ASPECTS.map((key) => [key, clamp(finite(record(value)[key], 0), 0, most)])) as Record<
    Aspect,
    number
  >;

function readTogether(value: unknown): UserProfile['cofocus'] {
  const figures = counts(value, ['todaySeconds', 'streak', 'totalMinutes']);
  return figures && { ...figures, daily: readDays(record(value).daily) };
}

export function readProfile(answer: unknown): UserProfile {
  const said: Json = record(answer);
  const can = record(said.can);
  return {
    name: text(said.name),
    pet: said.pet === null ? BRAND_PET : readPetLook(said.pet),
    petName: word(said.petName),
    petAge: counts(said.petAge, ['years', 'months', 'days']),
    online: flag(said.online),
    focusing: said.focusing === true,
    working: word(said.working),
    relation: word(said.relation),
    friendshipId: word(said.friendshipId) ?? number(said.friendshipId),
    canRequest: said.canRequest === true,
    peekHidden: said.peekHidden === true,
    can: Object.fromEntries(PARTS.map((part) => [part, can[part] === true])) as UserProfile['can'],
    locale: word(said.locale),
    cheer_available_at: word(said.cheer_available_at),
    invitable: flag(said.invitable),
    levelInfo: counts(said.levelInfo, ['level', 'title', 'rank', 'into', 'span']),
    stats: counts(said.stats, [
      'currentStreak',
      'longestStreak',
      'focusMinutes',
      'sessions',
      'tasksDone',
      'subtasksDone',
      'daysTogether',
    ]),
    cofocus: readTogether(said.cofocus),
    cheers: { received: count(record(said.cheers).received), sent: count(record(said.cheers).sent) },
    tracks: byTrack(said.tracks),
    trackProgress: byTrack(said.trackProgress, 100),
    achievements: texts(said.achievements),
    metricValues: byName(said.metricValues),
    dailyFocus: readDays(said.dailyFocus),
    dailyBreak: readDays(said.dailyBreak),
    hourlyFocus: byName(said.hourlyFocus),
  };
}
