import { flag, isRecord, type Json, positive, record, text, texts, word } from '../read';
import { type Category, type CategoryId, categories, categoryId, isFileId, pictureAddress, records } from './read';

/** A soundscape: a recording that the service has, or a recipe by which the player makes it. */
export interface MusicTrack {
  id: number;
  title: string;
  categoryId: CategoryId;
  /** "generative" for a recipe; anything else is streamed. */
  kind: string;
  generatorType?: string;
  generatorParams?: Json;
  /** Another recording has another version. */
  audioVersion?: string;
  durationSeconds?: number;
  iconUrl?: string;
  tags: string[];
  /** The account likes it. */
  liked: boolean;
  /** The service lets this user play it. */
  playable: boolean;
}

export interface MusicCatalogue {
  categories: Category[];
  tracks: MusicTrack[];
}

export const isGenerated = ({ kind }: Pick<MusicTrack, 'kind'>): boolean => kind === 'generative';

export function readTrack(value: unknown): MusicTrack | undefined {
  const track = record(value);
  const category = categoryId(track.categoryId);
  if (!isFileId(track.id) || category === undefined) return undefined;
  return {
    id: track.id,
    title: text(track.title),
    categoryId: category,
    kind: text(track.kind),
    generatorType: word(track.generatorType),
    generatorParams: isRecord(track.generatorParams) ? track.generatorParams : undefined,
    audioVersion: word(track.audioVersion),
    durationSeconds: positive(track.durationSeconds),
    iconUrl: pictureAddress(track.iconUrl),
    tags: texts(track.tags),
    liked: flag(track.liked) ?? false,
    playable: flag(track.playable) ?? false,
  };
}

/** Null for what is no catalogue at all; single entries that make no sense are left out. */
export function readMusic(value: unknown): MusicCatalogue | null {
  const catalogue = record(value);
  if (!Array.isArray(catalogue.categories) || !Array.isArray(catalogue.tracks)) return null;
  return { categories: categories(catalogue.categories), tracks: records(catalogue.tracks, readTrack) };
}
