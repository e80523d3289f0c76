import type { Answered, CatalogueAnswer } from '../shared/media/read';
import type { BackgroundsCatalogue, BackgroundsInfo, JourneyAnswer } from '../shared/media/scenes';
import { request } from './operation';

/** A picture as a data address, or null when it cannot be had. */
type Picture = (id: number, version?: string) => string | null;

/** Pictures behind the pet and of the journey. No request fails: status 0 means that no answer came. */
export const backgrounds = {
  catalog: request<() => CatalogueAnswer<BackgroundsCatalogue>>('backgrounds:catalog'),
  info: request<() => Answered<{ data: BackgroundsInfo }>>('backgrounds:info'),
  image: request<Picture>('backgrounds:image'),
  /** As `image`, and says why there is none. */
  imageResult: request<(id: number, version?: string) => Answered<{ url: string }>>('backgrounds:imageResult'),
  preview: request<Picture>('backgrounds:preview'),
  /** Keeps only these full pictures; previews stay. */
  reconcile: request<(ids: number[]) => void>('backgrounds:reconcile'),
  purge: request<() => void>('backgrounds:purge'),
  journey: request<() => Answered<{ data: JourneyAnswer }>>('backgrounds:journey'),
  /** Versions and the place on the journey, without pictures. */
  journeyInfo: request<() => Answered<{ data: unknown }>>('backgrounds:journeyInfo'),
  journeyScene:
    request<(id: number, version: string | undefined, hd: boolean) => string | null>('backgrounds:journeyScene'),
  element: request<Picture>('backgrounds:element'),
  journeyReconcile: request<(sceneIds: number[], elementIds: number[]) => void>('backgrounds:journeyReconcile'),
};
