/*
 * Draws a full page with three tabs of skies and lays at most one more page over it: the gallery,
 * or a shared sky that is still running. Which tab is chosen, whether the gallery shows and which
 * sky is open are kept here, and a target handed in by the caller sets the first two once. Today's
 * sky is read here, not in its tab: the tab draws it, and its discovery also goes to the
 * catalogue, which the gallery receives.
 */
import { useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import { useCoopWindowHours } from '../../store/others/coopWindow';
import { SKY_TABS, type SkyTab, type TargetOf } from '../../store/places';
import { useUserKey } from '../../store/reading';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { InfoButton } from '../kit/InfoButton';
import { FullPage } from '../kit/ModalShell';
import { PageCoach } from '../kit/PageCoach';
import { Segment } from '../kit/Segment';
import { TabSwitch } from '../kit/TabSwitch';
import { useModalGuard } from '../kit/useModalGuard';
import { PageOver } from '../panel/PageOver';
import type { PageProps } from '../panel/ways';
import { GalleryView } from './gallery/GalleryView';
import { skyHelp } from './help';
import { DuoSkies, GroupSkies } from './shared/SharedSkies';
import { RunningSkyDetail } from './shared/SharedSkyView';
import { finishHourLabel } from './today/Finish';
import { TodaySky } from './today/TodaySky';
import { useTodaySky } from './today/useTodaySky';
import { useCatalogue } from './useCatalogue';

/**
 * The selectors find elements by their data-skytour attribute. Those for title, gallery and tabs
 * stand in the markup below, so an attribute renamed there must be renamed here too.
 */
const STEPS = [
  { selector: '[data-skytour="title"]', title: 'skyCoach.s1.title', body: 'skyCoach.s1.body' },
  { selector: '[data-skytour="skybox"]', title: 'skyCoach.s2.title', body: 'skyCoach.s2.body' },
  { selector: '[data-skytour="events"]', title: 'skyCoach.s3.title', body: 'skyCoach.s3.body' },
  { selector: '[data-skytour="gallery"]', title: 'skyCoach.s4.title', body: 'skyCoach.s4.body' },
  { selector: '[data-skytour="tabs"]', title: 'skyCoach.s5.title', body: 'skyCoach.s5.body' },
] as const;

/**
 * Told apart by identity, not by content: the same object is followed once, even when the page is
 * mounted anew, while a fresh object with the same place in it is followed again.
 */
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
  // Another user has other skies: an open one closes.
  const user = useUserKey();
  const [opened, openSky] = useState<{ id: number; user: number }>();
  // Hides the browser's global of the same name in the rest of this component.
  const window = useCoopWindowHours();
  const today = useTodaySky();
  const catalogue = useCatalogue(today.day?.discovered === true);
  useEffect(() => {
    if (!scrollTo || followed.has(scrollTo)) return;
    followed.add(scrollTo);
    const { at } = scrollTo;
    // The gallery is no tab, so a target that names it leaves the tab as it was. Any other target
    // closes the gallery and picks its tab.
    showGallery(at === 'gallery');
    if (at !== 'gallery') setTab(at);
  }, [scrollTo]);

  const title = t('constellation.info.title');
  // The user is compared while rendering, with no effect needed: a sky opened under key 1 is
  // ignored as soon as the key is 2, before anything of it is drawn.
  const sky = opened?.user === user ? opened : undefined;
  // Clears both, since it serves whichever page lies on top.
  const close = () => {
    showGallery(false);
    openSky(undefined);
  };
  const over = gallery ? (
    <GalleryView catalogue={catalogue} onClose={close} />
  ) : sky ? (
    <RunningSkyDetail challengeId={sky.id} onClose={close} />
  ) : null;
  return (
    <PageOver over={over} onClose={close}>
      <FullPage onBack={onClose}>
        <header className="page-head" data-skytour="title">
          <h1>{t('constellation.title')}</h1>
          <InfoButton label={title} title={title} wide {...skyHelp(t, window, finishTime)} />
          <Button look="bare" size="sm" className="-mr-1" data-skytour="gallery" onClick={() => showGallery(true)}>
            <Icon name="gallery" size={14} />
            {t('constellation.galleryLabel')}
          </Button>
        </header>
        <div className="sky-tabs" data-skytour="tabs">
          <Segment
            value={tab}
            onChange={setTab}
            label={t('constellation.title')}
            options={SKY_TABS.map((value) => ({ value, label: t(`constellation.tab.${value}`) }))}
          />
        </div>
        <TabSwitch activeKey={tab} order={SKY_TABS}>
          {tab === 'mine' && <TodaySky {...today} />}
          {tab === 'duo' && <DuoSkies onOpenSky={(id) => openSky({ id, user })} />}
          {tab === 'group' && <GroupSkies />}
        </TabSwitch>
        <PageCoach flag="skyTourSeen" steps={STEPS} />
      </FullPage>
    </PageOver>
  );
}
