import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Banner } from '../kit/Banner';
import { useBannerSlot } from './bannerSlot';

/** That the disk keeps nothing now: the user's changes would be gone at the next start. */
export function UnsavedBanner() {
  const t = useT();
  const unsaved = useTovrin((state) => state.unsaved);
  const granted = useBannerSlot('unsaved', unsaved);
  return (
    granted && (
      <Banner tone="danger" title={t('unsaved.title')}>
        {t('unsaved.body')}
      </Banner>
    )
  );
}
