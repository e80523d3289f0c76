import { type ComponentType, useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import { SKY_TABS, type SkyTab, type TargetOf } from '../../store/places';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { InfoButton } from '../kit/InfoButton';
import { ModalShell } from '../kit/ModalShell';
import { PageCoach } from '../kit/PageCoach';
import { Segment } from '../kit/Segment';
import { TabSwitch } from '../kit/TabSwitch';
import { useModalGuard } from '../kit/useModalGuard';
import { PageOver } from '../panel/PageOver';
import type { PageProps } from '../panel/ways';
import { GalleryView } from './gallery/GalleryView';
import { skyHelp } from './help';
import { finishHourLabel } from './today/Finish';
import { TodaySky } from './today/TodaySky';
import { useToday } from './today/useToday';
import { useCatalogue } from './useCatalogue';

/** The skies that are filled with others, a line for each tab that there is. */
const SHARED: Partial<Record<Exclude<SkyTab, 'mine'>, ComponentType>> = {};

const TABS = SKY_TABS.filter((tab) => tab === 'mine' || SHARED[tab]);

const STEPS = [
  { selector: '[data-skytour="title"]', title: 'skyCoach.s1.title', body: 'skyCoach.s1.body' },
  { selector: '[data-skytour="skybox"]', title: 'skyCoach.s2.title', body: 'skyCoach.s2.body' },
  { selector: '[data-skytour="events"]', title: 'skyCoach.s3.title', body: 'skyCoach.s3.body' },
  { selector: '[data-skytour="gallery"]', title: 'skyCoach.s4.title', body: 'skyCoach.s4.body' },
  { selector: '[data-skytour="tabs"]', title: 'skyCoach.s5.title', body: 'skyCoach.s5.body' },
] as const;

type Target = TargetOf<'constellation'>;

/** Those that were followed. A page that leads back here must not open the gallery again. */
const followed = new WeakSet<Target>();

/** The page of the skies: today's as it fills, those with others, and over it the gallery of all that were. */
export function SkyView({ onClose, scrollTo }: PageProps<Target>) {
  useModalGuard();
  const t = useT();
  const finishTime = useTovrin(({ lang }) => finishHourLabel(lang));
  const [tab, setTab] = useState<SkyTab>('mine');
  const [gallery, showGallery] = useState(false);
  const today = useToday();
  const catalogue = useCatalogue(today.day?.discovered === true);
  useEffect(() => {
    if (!scrollTo || followed.has(scrollTo)) return;
    followed.add(scrollTo);
    const { at } = scrollTo;
    showGallery(at === 'gallery');
    if (at !== 'gallery') setTab(at);
  }, [scrollTo]);

  const title = t('constellation.info.title');
  const Shared = tab === 'mine' ? undefined : SHARED[tab];
  const close = () => showGallery(false);
  return (
    <PageOver over={gallery ? <GalleryView catalogue={catalogue} onClose={close} /> : null} onClose={close}>
      <ModalShell z={40} position="fixed" bg="bg-canvas" stickyHeader onBack={onClose}>
        <header className="page-head" data-skytour="title">
          <h1>{t('constellation.title')}</h1>
          <InfoButton label={title} title={title} wide {...skyHelp(t, finishTime)} />
          <Button look="bare" size="sm" className="-mr-1" data-skytour="gallery" onClick={() => showGallery(true)}>
            <Icon name="gallery" size={14} />
            {t('constellation.galleryLabel')}
          </Button>
        </header>
        {TABS.length > 1 && (
          <div className="sky-tabs" data-skytour="tabs">
            <Segment
              value={tab}
              onChange={setTab}
              label={t('constellation.title')}
              options={TABS.map((value) => ({ value, label: t(`constellation.tab.${value}`) }))}
            />
          </div>
        )}
        <TabSwitch activeKey={tab} order={SKY_TABS}>
          {Shared ? <Shared /> : <TodaySky {...today} />}
        </TabSwitch>
        <PageCoach flag="skyTourSeen" steps={STEPS.slice(0, TABS.length > 1 ? 5 : 4)} />
      </ModalShell>
    </PageOver>
  );
}
