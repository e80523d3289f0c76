import { type HandlerParts, skyHandlers } from './handlers';
import { createSkyService, type ServiceParts } from './service';
import { createSkies, type Skies, type SkiesParts } from './skies';

type Parts = ServiceParts & Omit<SkiesParts, 'service'> & Pick<HandlerParts, 'isClean' | 'invalidateCache'>;

/** The skies that the user's moments make, with their way to the service and to the pages. */
export function createSky(parts: Parts): Skies & { handlers: ReturnType<typeof skyHandlers> } {
  const service = createSkyService(parts);
  const skies = createSkies({ ...parts, service });
  return { ...skies, handlers: skyHandlers({ ...parts, skies, service }) };
}
