import { useRef } from 'react';
import { useTovrin } from '../../store/index';
import { Later, type Layer } from '../layers';
import { onDemand } from '../onDemand';
import type { BannerId } from './bannerSlot';
import { useBarHeight } from './useBarHeight';

/** A line for each banner; each asks `useBannerSlot` whether it may show. */
const BANNERS: Partial<Record<BannerId, Pick<Layer, 'from' | 'Layer'>>> = {
  unsaved: {
    from: ({ unsaved, isRefused }) => unsaved || isRefused,
    Layer: onDemand(async () => (await import('./UnsavedBanner')).UnsavedBanner),
  },
  deletion: {
    from: ({ account }) => Boolean(account?.scheduledForDeletionAt),
    Layer: onDemand(async () => (await import('./DeletionBanner')).DeletionBanner),
  },
  cheer: {
    from: ({ account }) => account?.signedIn === true,
    Layer: onDemand(async () => (await import('../social/cheers/CheerDelivery')).CheerDelivery),
  },
  update: { Layer: onDemand(async () => (await import('./UpdateBanner')).UpdateBanner) },
  story: {
    from: ({ pendingStory }) => pendingStory !== null,
    Layer: onDemand(async () => (await import('./StoryBanner')).StoryBanner),
  },
};

/**
 * The banners over everything else, one at a time: above the title bar, or `under` it, where the system's own buttons
 * stand at the very top.
 */
export function TopBannerStack({ under }: { under: boolean }) {
  const hydrated = useTovrin((state) => state.hydrated);
  const column = useRef<HTMLDivElement>(null);
  useBarHeight(under ? '--banners-under-h' : '--banners-h', column);
  return (
    // Always there, so that screen readers hear of what comes into it.
    <div ref={column} className="banners relative flex-none" aria-live="polite">
      {hydrated && Object.entries(BANNERS).map(([id, banner]) => <Later key={id} {...banner} />)}
    </div>
  );
}
