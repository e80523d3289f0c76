import { type ComponentType, Suspense, startTransition, useDeferredValue, useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import type { PageKey, PanelTab } from '../../store/places';
import { minimalistAllows } from '../../store/preferences';
import { awaitsStranger } from '../../store/strangers';
import { isRestingToday } from '../../store/timeOff';
import { useT } from '../../useT';
import { TabSwitch } from '../kit/TabSwitch';
import { useBottomBarCollapse } from '../kit/useBottomBarCollapse';
import { onDemand } from '../onDemand';
import { Backdrop, useSceneActive } from './Backdrop';
import { FocusBanner } from './FocusBanner';
import { PageSlot, type PageSlotProps } from './PageSlot';
import { PanelHeader } from './PanelHeader';
import { currentPage, type PanelPlace } from './place';
import { SCREENS } from './screens';
import { TitleBar } from './TitleBar';
import { TopBannerStack } from './TopBannerStack';
import { useNews } from './useNews';
import { usePlace } from './usePlace';
import { type PageProps, type Screens, type Ways, WaysContext } from './ways';

const TABS = ['focus', 'today', 'tomorrow'] as const;

const MusicBar = onDemand(async () => (await import('../music/MusicBar')).MusicBar);
const StrangerQueueBar = onDemand(async () => (await import('../strangers/StrangerQueueBar')).StrangerQueueBar);
const Tour = onDemand(async () => (await import('./PanelTour')).PanelTour);

/** A user who goes elsewhere answers the cheer later: without title bar and tabs there would be no way on. */
const endDelivery = () => useTovrin.setState({ cheerDeliver: null });

/** The main window: title bar, header and tabs under the sky, full pages over them, and below all the bars. */
export function PanelView({ screens = SCREENS }: { screens?: Screens }) {
  const t = useT();
  const { place, open, close, closeAll } = usePlace();
  const [tab, setTab] = useState<PanelTab>('focus');
  // The tab on show stays until the other one is loaded.
  const turnTo = (next: PanelTab) => startTransition(() => setTab(next));
  const kind = useTovrin((state) => state.timer?.kind ?? null);
  const switcher = useTovrin(minimalistAllows('tabs'));
  const resting = useTovrin(isRestingToday);
  const tabs = TABS.filter((one) => one === 'focus' || (switcher && !(resting && one === 'today')));
  if (!tabs.includes(tab)) setTab('focus');

  const delivering = useTovrin((state) => state.cheerDeliver !== null);
  const showTab = (next: PanelTab) => {
    if (next !== 'focus') endDelivery();
    turnTo(next);
    closeAll();
  };
  const goTo: typeof open = (...to) => {
    endDelivery();
    open(...to);
  };
  const navTo = useTovrin((state) => state.navTo);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each request is followed once.
  useEffect(() => {
    if (!navTo) return;
    showTab(navTo);
    useTovrin.getState().setNavTo(null);
  }, [navTo]);
  const pageRequest = useTovrin((state) => state.pageRequest);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each request is followed once.
  useEffect(() => {
    if (!pageRequest) return;
    const { page, target } = pageRequest;
    goTo(page, target);
    useTovrin.setState({ pageRequest: null });
  }, [pageRequest]);

  const wayTo: Ways['wayTo'] = (page) => (target, here) => goTo(page, target, here);

  useNews(currentPage(place) === 'social');

  // Deferred until the page that was asked for is open.
  const touring = useDeferredValue(
    useTovrin((state) => state.hydrated && state.onboarded && !state.tourSeen && state.pageRequest === null),
  );
  const overlayOpen = place.at !== 'tabs';
  const whereabouts = [tab, overlayOpen && place.page, kind].join();
  const collapsed = useBottomBarCollapse(whereabouts, 500);
  const banner = kind !== null && (tab !== 'focus' || overlayOpen);
  const waiting = useTovrin(awaitsStranger) && !banner;
  const hasMusic = useTovrin((state) => state.music.track !== null);
  const Tab = screens.tabs[tab];
  const scene = useSceneActive();
  const mac = window.api.window.platform === 'darwin';
  return (
    <WaysContext value={{ tabs, socialTabs: screens.socialTabs, wayTo, showTab }}>
      <div className="flex h-full flex-col">
        {!mac && <TopBannerStack under={false} />}
        <main className="panel-region" data-scene={scene || undefined}>
          <Suspense>
            <Backdrop light={kind} open={tab === 'focus'} covered={overlayOpen} />
            {delivering ? (
              <div className="titlebar drag h-(--titlebar-h) flex-none" />
            ) : (
              <TitleBar anim={overlayOpen ? animOf(place) : null} page={currentPage(place)} />
            )}
            {mac && <TopBannerStack under />}
            <div className="flex min-h-0 flex-1 flex-col px-5" inert={overlayOpen}>
              {!delivering && <PanelHeader tab={tab} tabs={tabs} onTab={turnTo} />}
              <div className="panel-tab" role="tabpanel" aria-label={t(`tab.${tab}`)}>
                <h1 className="sr-only">{t(`tab.${tab}`)}</h1>
                <TabSwitch activeKey={tab} order={TABS} className="h-full">
                  <Tab overlayOpen={overlayOpen} collapseResetKey={whereabouts} />
                </TabSwitch>
              </div>
            </div>
            {slots(place).map(({ page, ...anim }) => {
              const Page = screens.pages[page] as ComponentType<PageProps<unknown>>;
              return (
                <PageSlot key={page} {...anim} asked={place.opened[page]}>
                  <Page onClose={close} scrollTo={place.opened[page]?.target} />
                </PageSlot>
              );
            })}
          </Suspense>
        </main>
        {waiting && (
          <Suspense>
            <StrangerQueueBar collapsed={collapsed} />
          </Suspense>
        )}
        {banner && <FocusBanner collapsed={collapsed} onGoToFocus={() => showTab('focus')} />}
        {/* It keeps how it is set while a bar that has the music too takes its place. */}
        {hasMusic && (
          <Suspense>
            <MusicBar collapsed={collapsed} suppressed={banner || waiting} onOpen={wayTo('music')} />
          </Suspense>
        )}
        {touring && !overlayOpen && (
          <Suspense>
            <Tour />
          </Suspense>
        )}
      </div>
    </WaysContext>
  );
}

const animOf = ({ at }: PanelPlace): 'open' | 'close' => (at === 'closing' ? 'close' : 'open');

/** The pages to draw, the lowest first. */
function slots(place: PanelPlace): (Omit<PageSlotProps, 'children' | 'asked'> & { page: PageKey })[] {
  if (place.at === 'tabs') return [];
  const front = { page: place.page, anim: animOf(place), below: false, fade: false };
  return place.at === 'swap' ? [{ page: place.under, anim: null, below: true, fade: place.fading }, front] : [front];
}
