/*
 * Joins the user's own past nights and the shared skies into one list of tiles, filters it and
 * shows the first part on a wall. The nights, skies, pins and the number of visible tiles come
 * from the wall's store; the filter and the opened night are kept here. A pressed tile is
 * remembered by its key and looked up again on each render, then shown as a page over the wall.
 * Pinning and closing a shared sky both lead to a new read of the lists.
 */
import { useDeferredValue, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import { today } from '../../../../../shared/days';
import type { SkyCatalogue } from '../../../../../shared/sky/sky';
import { useTovrin } from '../../../store/index';
import { refusalText } from '../../../store/others/coopRefusal';
import { currentWindowHours } from '../../../store/others/coopWindow';
import type { SharedSky } from '../../../store/others/sharedSky';
import { onScopeChange, scopeChanges } from '../../../sync/scope';
import { useT } from '../../../useT';
import { FullPage } from '../../kit/ModalShell';
import { NotRead } from '../../kit/NotRead';
import { useToast } from '../../kit/toasts';
import { useModalGuard } from '../../kit/useModalGuard';
import { PageOver } from '../../panel/PageOver';
import { useWays } from '../../panel/ways';
import { SharedSkyDetail } from '../shared/SharedSkyView';
import { readQuotes, useQuoteScope } from '../today/quotes';
import { GalleryControls } from './GalleryControls';
import { NightView } from './NightView';
import {
  applyTileFilter,
  bannerDiscovered,
  buildTiles,
  type GalleryFilter,
  type GalleryTile,
  galleryWorthy,
  NO_FILTER,
  profileShown,
  wallDiscovered,
} from './tiles';
import { useColumns } from './useColumns';
import { useWallReads } from './useWallReads';
import { Wall } from './Wall';
import { GALLERY_PAGE, keepVisible, noteOpened, togglePin, useWall } from './wall';

/** After a sky was opened its list is read again, also when that fails at first. */
const REREAD_RETRIES = 2;

interface GalleryViewProps {
  /**
   * With null the line that counts the shapes is left out; the wall does not depend on it.
   */
  catalogue: SkyCatalogue | null;
  onClose: () => void;
}

/**
 * An own night goes by its date and a shared one by its id; both are keys of the same map of pins.
 */
const pinId = ({ day, sky }: GalleryTile) => day?.date ?? sky?.id ?? 0;

/** Every past night that the user has filled, alone or with others. */
export function GalleryView({ catalogue, onClose }: GalleryViewProps) {
  useModalGuard();
  const t = useT();
  const toast = useToast();
  const zone = useTovrin((state) => state.tz);
  const { days, skies, visible, pins } = useWall();
  const { failed, shared, readDays, readShared } = useWallReads();
  const [cols, setCols] = useColumns();
  const [filter, setFilter] = useState(NO_FILTER);
  // Typing does not wait for the wall.
  const wanted = useDeferredValue(filter);
  const scope = useQuoteScope();
  // Another user has other nights: an open one closes.
  const user = useSyncExternalStore(onScopeChange, scopeChanges);
  const [opened, open] = useState<{ key: string; user: number } | null>(null);
  const openSettings = useWays().wayTo('settings');

  // Worked out on each render, so the night that has just ended joins the tiles with the first
  // render after midnight in the user's zone.
  const date = today(zone);
  const tiles = useMemo(() => {
    // A list that is not read yet counts as empty here, so the tiles may hold one kind before the
    // other arrives.
    const past = (days ?? []).filter((day) => day.date !== date && galleryWorthy(day.dots.length));
    return buildTiles(past, skies ?? [], zone);
  }, [days, skies, zone, date]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a night that was looked at has its name now.
  const quoteName = useMemo(() => {
    // Gives a new function whenever a night is opened or closed, which also makes the filter below
    // run again with the names just learned.
    const quotes = readQuotes(scope);
    return (of: string) => quotes[of]?.name;
  }, [scope, opened]);
  // A pin goes before what the tile itself says. A pin of false counts too, since ?? passes over
  // only null and undefined.
  const shownOf = (tile: GalleryTile) => pins.get(pinId(tile)) ?? profileShown(tile);
  // Repeats the rule of shownOf in place: that function is new on each render, and depending on it
  // would filter every time.
  const found = useMemo(
    () => applyTileFilter(tiles, wanted, quoteName, (tile) => pins.get(pinId(tile)) ?? profileShown(tile)),
    [tiles, wanted, quoteName, pins],
  );

  const change = (next: GalleryFilter) => {
    setFilter(next);
    // Another filter gives another list, so the wall starts again with one page.
    keepVisible(GALLERY_PAGE);
  };
  const toggle = async (tile: GalleryTile) => {
    const { account, syncOn, schedulePushSync, syncNow } = useTovrin.getState();
    // The profile shows the nights that the service has, and that would not hear of it.
    if (tile.day && account?.signedIn && !syncOn) return toast(t('constellation.profile.syncOff'), 'info');
    // Receives the new state. An own night is stored the other way round: on = true saves hidden =
    // false.
    const send = async (on: boolean) => {
      if (tile.sky) return window.api.coop.profilePin(tile.sky.id, on);
      const { date } = tile.day;
      // A refusal comes as a false value, so it is thrown to end in the same warning as a failed
      // call.
      if (!(await window.api.constellation.setProfileHidden(date, !on))) throw new Error(`${date} was not saved`);
      // Queued before the sync is started. That sync is not waited for, so its failure brings no
      // warning here.
      schedulePushSync({ gallery: [date] });
      // At once: the user may quit.
      void syncNow();
      return readDays();
    };
    await togglePin(pinId(tile), profileShown(tile), send).catch((error) =>
      toast(refusalText(t, error, {}, currentWindowHours()), 'warning'),
    );
  };

  // Nobody can say that there is none.
  const isUnknown = tiles.length === 0 && !skies && shared === 'failed';

  // Searched among all tiles, not the filtered ones: a night stays open when the filter no longer
  // matches it, and shows fresh data after each read. If its tile is gone, the page closes.
  const night = opened?.user === user ? tiles.find(({ key }) => key === opened.key) : undefined;
  // What the open shared sky last loaded, kept for close. A ref, because nothing drawn depends on
  // it.
  const seen = useRef<SharedSky>(undefined);
  const close = () => {
    open(null);
    // Still the night of this render, although open(null) has been called. An own night needs
    // nothing more.
    if (!night?.sky) return;
    noteOpened(seen.current);
    // Emptied so that a next sky, closed before it has loaded, does not pass this one on.
    seen.current = undefined;
    void readShared(REREAD_RETRIES);
  };
  // The notice of a failed read replaces the wall only when there is nothing to show: if nights
  // were read before, a later failure leaves them standing.
  return (
    <PageOver
      over={
        night?.day ? (
          <NightView
            day={night.day}
            pin={{ on: shownOf(night), onToggle: () => toggle(night) }}
            onSaved={readDays}
            onClose={close}
          />
        ) : night?.sky ? (
          <SharedSkyDetail
            challengeId={night.sky.id}
            hint={night.sky}
            backTitle={t('constellation.galleryLabel')}
            onLoaded={(sky) => {
              seen.current = sky;
            }}
            onClose={close}
          />
        ) : null
      }
      onClose={close}
    >
      <FullPage onBack={onClose} backLabel={t('constellation.back')}>
        <header className="page-head">
          <h1 className="cut">{t('constellation.galleryLabel')}</h1>
          <GalleryControls
            cols={cols}
            onCols={setCols}
            filter={filter}
            onFilter={change}
            dates={tiles.map(({ when }) => when).filter(Boolean)}
            shown={found.length}
            total={tiles.length}
            onPermissions={() => openSettings({ tab: 'social' })}
          />
        </header>
        {catalogue && <CatalogueNotice data={catalogue} onWall={wallDiscovered(tiles)} />}
        {(failed && !days) || isUnknown ? (
          <NotRead onRetry={() => Promise.all([readDays(), readShared()])} />
        ) : (
          <Wall
            tiles={found.slice(0, visible)}
            more={found.length > visible}
            total={tiles.length}
            loading={!days || (!skies && shared === 'asked')}
            cols={cols}
            quoteName={quoteName}
            shownOf={shownOf}
            onMore={() => keepVisible(visible + GALLERY_PAGE)}
            onOpen={({ key }) => open({ key, user })}
            onToggle={toggle}
          />
        )}
      </FullPage>
    </PageOver>
  );
}

/** How many of the hidden shapes are found. */
function CatalogueNotice({ data, onWall }: { data: SkyCatalogue; onWall: number }) {
  const t = useT();
  // The count comes from all tiles, so filtering the wall does not change it.
  const discovered = bannerDiscovered(data, onWall);
  return (
    <p className="sky-count num">
      {data.endless
        ? t('constellation.catalogue.endless', { discovered })
        : t('constellation.catalogue.progress', { discovered, total: data.unlocked })}
    </p>
  );
}
