import { clamp, finite, flag, isNumber, isRecord, type Json, list, record, text, word } from '../read';
import { type Category, type CategoryId, categories, categoryId, isFileId, records } from './read';

/** One motion of a picture, of what lies over it, or of a thing in it. */
export interface SceneMotion {
  preset: string;
  params?: Json;
  /** Only false switches it off. */
  enabled?: boolean;
}

/** A picture behind the pet. */
export interface BackgroundScene {
  id: number;
  categoryId: CategoryId;
  name: string;
  /** Only whether there is one matters: the core gets pictures by their id. */
  imageUrl?: string;
  imageVersion: string;
  previewUrl?: string;
  previewVersion: string;
  /** The service lets this user have it now. */
  playable: boolean;
  /** One of the journey's worlds, and of which tier. */
  isLeveling: boolean;
  tier: number | null;
  /** Stands for a theme's own backdrop, and has no picture. */
  themeKey?: string;
  /** The soundscapes that it goes with. */
  trackIds: number[];
  motions: SceneMotion[];
}

export interface BackgroundsCatalogue {
  categories: Category[];
  backgrounds: BackgroundScene[];
}

/** A short answer on what has changed, without pictures. */
export interface BackgroundsInfo {
  backgrounds: { id: number; playable: boolean; imageVersion: string }[];
}

export interface ScenePlace {
  x: number;
  y: number;
}

/** A thing that joins the world of a tier at one of its sublevels. */
export interface JourneyElementData extends ScenePlace {
  id: number;
  /** Its width, as a share of the scene's. */
  scale: number;
  z: number;
  opacity: number;
  sublevel: number;
  /** Its place among those of one sublevel. */
  slot: number;
  asset: { version: string } | null;
  motions?: SceneMotion[];
  /** In place of `motions`; its parameters also say how the thing looks. */
  motion?: SceneMotion;
  /** Moves it as a whole, with its own motions. */
  carrier?: SceneMotion;
  facePoint: ScenePlace;
  visibleDesktop: boolean;
}

export interface JourneyTier {
  tier: number;
  image: { url: string; version: string; hdVersion?: string; previewVersion?: string };
  elements: JourneyElementData[];
}

export interface JourneyAnswer {
  tiers: JourneyTier[];
  currentTier: number;
  currentSublevel: number;
}

export const TIERS = 11;
export const SUBLEVELS = 10;

function readMotion(value: unknown): SceneMotion | undefined {
  const { preset, params, enabled } = record(value);
  const name = word(preset);
  if (!name) return undefined;
  return { preset: name, ...(isRecord(params) && { params }), ...(enabled === false && { enabled }) };
}

const version = (value: unknown): string => (isNumber(value) ? String(value) : text(value));

const step = (value: unknown, last: number): number => clamp(Math.round(finite(value, 1)), 1, last);

export function readScene(scene: Json): BackgroundScene | undefined {
  const category = categoryId(scene.categoryId);
  if (!isFileId(scene.id) || category === undefined) return undefined;
  return {
    id: scene.id,
    categoryId: category,
    name: text(scene.name),
    imageUrl: word(scene.imageUrl),
    imageVersion: version(scene.imageVersion),
    previewUrl: word(scene.previewUrl),
    previewVersion: version(scene.previewVersion),
    playable: flag(scene.playable) ?? false,
    isLeveling: flag(scene.isLeveling) ?? false,
    tier: isNumber(scene.tier) ? step(scene.tier, TIERS) : null,
    themeKey: word(scene.themeKey),
    trackIds: list(scene.trackIds, (id) => (isFileId(id) ? id : undefined)),
    motions: list(scene.motions, readMotion),
  };
}

/** Null for what is no catalogue at all; single entries that make no sense are left out. */
export function readBackgrounds(value: unknown): BackgroundsCatalogue | null {
  const catalogue = record(value);
  if (!Array.isArray(catalogue.categories) || !Array.isArray(catalogue.backgrounds)) return null;
  return { categories: categories(catalogue.categories), backgrounds: records(catalogue.backgrounds, readScene) };
}

export const readBackgroundsInfo = (value: unknown): BackgroundsInfo => ({
  backgrounds: records(record(value).backgrounds, ({ id, playable, imageVersion }) =>
    isFileId(id) ? { id, playable: playable === true, imageVersion: version(imageVersion) } : undefined,
  ),
});

function readPlace(value: unknown, otherwise: ScenePlace): ScenePlace {
  const { x, y } = record(value);
  return { x: finite(x, otherwise.x), y: finite(y, otherwise.y) };
}

const MIDDLE: ScenePlace = { x: 0.5, y: 0.5 };

function readElement(element: Json): JourneyElementData | undefined {
  if (!isFileId(element.id)) return undefined;
  return {
    id: element.id,
    ...readPlace(element, MIDDLE),
    scale: clamp(finite(element.scale, 0.1), 0, 1),
    z: Math.round(finite(element.z, 0)),
    opacity: clamp(finite(element.opacity, 1), 0, 1),
    sublevel: step(element.sublevel, SUBLEVELS),
    slot: finite(element.slot, 0),
    asset: isRecord(element.asset) ? { version: version(element.asset.version) } : null,
    motions: Array.isArray(element.motions) ? list(element.motions, readMotion) : undefined,
    motion: readMotion(element.motion),
    carrier: readMotion(element.carrier),
    facePoint: readPlace(element.facePoint, MIDDLE),
    visibleDesktop: element.visibleDesktop !== false,
  };
}

function readTier(value: unknown): JourneyTier | undefined {
  const { tier, image, elements } = record(value);
  if (!isNumber(tier) || tier < 1 || tier > TIERS) return undefined;
  const picture = record(image);
  return {
    tier,
    image: {
      url: text(picture.url),
      version: version(picture.version),
      hdVersion: version(picture.hdVersion) || undefined,
      previewVersion: version(picture.previewVersion) || undefined,
    },
    elements: records(elements, readElement),
  };
}

export function readJourney(value: unknown): JourneyAnswer {
  const { tiers, currentTier, currentSublevel } = record(value);
  return {
    tiers: list(tiers, readTier),
    currentTier: step(currentTier, TIERS),
    currentSublevel: step(currentSublevel, SUBLEVELS),
  };
}

/** The scene whose picture a tier shows; null when its address names none. */
export function journeySceneId({ image }: JourneyTier): number | null {
  const id = /\/backgrounds\/(\d+)\/image/.exec(image.url)?.[1];
  return id ? Number(id) : null;
}
