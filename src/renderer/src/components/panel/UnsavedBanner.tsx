import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Banner } from '../kit/Banner';
import { useBannerSlot } from './bannerSlot';

/**
 * That the disk keeps nothing now: the user's changes would be gone at the next start. Or that the service takes nothing: other
 * devices hear of none.
 */
export function UnsavedBanner() {
  const t = useT();
  const unsaved = useTovrin((state) => state.unsaved);
  const isRefused = useTovrin((state) => state.isRefused);
  const granted = useBannerSlot('unsaved', unsaved || isRefused);
  return (
    granted && (
      <Banner tone="danger" title={t(unsaved ? 'unsaved.title' : 'unsent.title')}>
        {t(unsaved ? 'unsaved.body' : 'unsent.body')}
      </Banner>
    )
  );
}
