/*
 * Shows the page of soundscapes and starts playback from it. `Soundscapes` joins the catalogue
 * with the likes into sections and hands one shared queue to the rows. A row plays within that
 * queue under the scope `ALL`; the button of a section plays within the section and sets the scope
 * to its category. `useCatalogue` reloads the catalogue and `useKeptTracks` asks which tracks are
 * on the device, for as long as the page is open.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { isGenerated, type MusicTrack } from '../../../../shared/media/music';
import { ALL } from '../../../../shared/media/queue';
import type { Category } from '../../../../shared/media/read';
import { useTovrin } from '../../store/index';
import { isLiked } from '../../store/music';
import { onScopeSettled } from '../../sync/scope';
import { useAssetsOffline } from '../../useAssetsOffline';
import { useT } from '../../useT';
import { Collapse } from '../kit/Collapse';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { FullPage } from '../kit/ModalShell';
import { Press } from '../kit/Press';
import { Skeleton } from '../kit/Skeleton';
import { useLong } from '../kit/useLong';
import { useModalGuard } from '../kit/useModalGuard';
import { type KeptTracks, TrackRow } from './TrackRow';

interface Section {
  category: Category;
  tracks: MusicTrack[];
}

const playable = (tracks: readonly MusicTrack[]) => tracks.filter((track) => track.playable);

/** The page of soundscapes, category by category. */
export function MusicView({ onClose }: { onClose: () => void }) {
  useModalGuard();
  const t = useT();
  const matches = useTovrin((state) => state.syncBgWithTrack);
  const favorites = useTovrin((state) => state.music.favoritesOnly);
  const { setSyncBgWithTrack, musicSetFavoritesOnly } = useTovrin.getState();
  return (
    <FullPage onBack={onClose}>
      <header className="page-head">
        <h1>{t('music.title')}</h1>
        <IconButton
          label={t('music.syncBg')}
          icon="backgrounds"
          pressed={matches}
          onClick={() => setSyncBgWithTrack(!matches)}
        />
        <IconButton
          label={t('music.favorites')}
          icon="heart"
          pressed={favorites}
          onClick={() => void musicSetFavoritesOnly(!favorites)}
        />
      </header>
      <Soundscapes favorites={favorites} />
    </FullPage>
  );
}

function Soundscapes({ favorites }: { favorites: boolean }) {
  const t = useT();
  const error = useTovrin((state) => state.music.error);
  const failed = useTovrin((state) => state.musicCatalogFailed);
  const catalogue = useTovrin((state) => state.musicCatalog?.data);
  const account = useTovrin((state) => state.account);
  const musicLikes = useTovrin((state) => state.musicLikes);
  const offline = useAssetsOffline();
  useCatalogue(offline);
  const kept = useKeptTracks(offline);

  const liked = isLiked({ account, musicLikes });
  // Categories keep the catalogue's order, and one without a track to show is dropped. With
  // favourites on, a category without likes disappears.
  const sections = (catalogue?.categories ?? []).flatMap((category): Section[] => {
    const tracks = (catalogue?.tracks ?? []).filter(
      (track) => track.categoryId === category.id && (!favorites || liked(track)),
    );
    return tracks.length > 0 ? [{ category, tracks }] : [];
  });
  // Taken from what is shown, folded sections included: if one section holds 1 and a locked 2, and
  // the next holds 3, the queue is 1, 3. With favourites on it holds liked tracks alone.
  const queue = playable(sections.flatMap(({ tracks }) => tracks));
  return (
    <>
      {error && (
        <p className="mb-3 text-danger" role="alert">
          {t(error)}
        </p>
      )}
      {failed && (
        <p className="px-6 py-14 text-center text-muted" role="alert">
          {t('error.network')}
        </p>
      )}
      {!catalogue && !failed && <MusicSkeleton />}
      {catalogue && sections.length === 0 && (
        <div className="grid justify-items-center gap-3 px-6 py-14 text-center text-muted">
          <Icon name="music" size={28} />
          <p>{t(favorites ? 'music.noFavorites' : 'music.empty')}</p>
        </div>
      )}
      <div className="sounds">
        {sections.map(({ category, tracks }) => (
          <CategorySection key={category.id} category={category} tracks={tracks}>
            {tracks.map((track) => (
              <TrackRow
                key={track.id}
                track={track}
                liked={liked(track)}
                kept={kept}
                onPlay={() => useTovrin.getState().musicPlay(track, queue, ALL)}
              />
            ))}
          </CategorySection>
        ))}
      </div>
    </>
  );
}

/** Keeps the catalogue fresh while the page is open, whoever is here. */
function useCatalogue(offline: boolean): void {
  const pulse = useTovrin((state) => state.musicCatalogPulse);
  const signedIn = useTovrin((state) => state.account?.signedIn);
  // biome-ignore lint/correctness/useExhaustiveDependencies: both say that there may be another catalogue.
  useEffect(() => {
    // Loads at once and again whenever the scope settles. What `onScopeSettled` returns is handed
    // to React as the cleanup, which runs before the next subscription is made.
    const load = () => void useTovrin.getState().loadMusicCatalog();
    load();
    return onScopeSettled(load);
  }, [pulse, signedIn]);
  useEffect(() => {
    // Tries again as soon as the connection is back. On opening with a connection this asks too,
    // next to the effect above, so the action gets two calls.
    if (!offline) void useTovrin.getState().loadMusicCatalog();
  }, [offline]);
  // It has been read by then.
  useEffect(
    () => () => {
      // Read on leaving: with the empty dependency list, values taken from a render would be those
      // of the opening.
      const { music, musicSetError } = useTovrin.getState();
      if (music.error) musicSetError(null);
    },
    [],
  );
}

/** The tracks that are on this computer; null before it is known. */
function useKeptTracks(offline: boolean): KeptTracks {
  const loadingId = useTovrin((state) => state.music.loadingId);
  const currentId = useTovrin((state) => state.music.track?.id);
  const [versions, setVersions] = useState<KeptTracks['versions']>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each says that a track may have come.
  useEffect(() => {
    // During a download the list is about to change. Once `loadingId` is null again the effect
    // runs anew and asks then.
    if (loadingId !== null) return;
    // An answer that comes after a newer run or after closing is dropped, so it cannot replace a
    // later one. A failed request leaves `versions` as it was, null at first.
    let current = true;
    window.api.music.cached().then(
      (now) => current && setVersions(now),
      () => undefined,
    );
    return () => {
      current = false;
    };
  }, [offline, loadingId, currentId]);
  return { versions, offline };
}

interface CategorySectionProps extends Section {
  children: ReactNode;
}

function CategorySection({ category: { id, name, description }, tracks, children }: CategorySectionProps) {
  const t = useT();
  const folded = useTovrin((state) => state.musicCollapsedCats);
  const active = useTovrin(({ music: { scope } }) => scope.kind === 'category' && scope.categoryId === id);
  // The hook stands before `&&`: behind it, it would be skipped while the section is inactive, and
  // the order of hooks would change.
  const playing = useTovrin((state) => state.music.playing) && active;
  const open = !folded.includes(id);
  // The preference lists the folded ids, so a category it does not name is open. With [2, 5]
  // folded, pressing 5 stores [2] and pressing 7 stores [2, 5, 7].
  const fold = () =>
    useTovrin.getState().setPreferences({
      musicCollapsedCats: open ? [...folded, id] : folded.filter((other) => other !== id),
    });

  // With no playable track nothing happens. If the current track is from elsewhere, the section
  // starts at its first playable one. If it belongs here it is not started anew: the scope is
  // narrowed to the category, and a paused track is resumed.
  const play = () => {
    const { music, musicPlay, musicSetScope, musicSetPlaying } = useTovrin.getState();
    const [first, ...rest] = playable(tracks);
    if (!first) return;
    const scope = { kind: 'category', categoryId: id } as const;
    if (![first, ...rest].some((track) => track.id === music.track?.id))
      return musicPlay(first, [first, ...rest], scope);
    void musicSetScope(scope);
    if (!music.playing) musicSetPlaying(true);
  };
  // Pausing also gives the scope back to `ALL`, so the section is no longer the active one. If its
  // track is still loaded, a later press on play resumes it.
  const pause = () => {
    const { musicSetPlaying, musicSetScope } = useTovrin.getState();
    musicSetPlaying(false);
    void musicSetScope(ALL);
  };
  // One track that is not generated is enough for the play button. It sits outside `Collapse` and
  // so can be used while the section is folded.
  return (
    <section className={active ? 'is-active' : ''} aria-label={name}>
      <header>
        <Press
          className="fold"
          tip={t(open ? 'music.collapseCategory' : 'music.expandCategory')}
          aria-expanded={open}
          onClick={fold}
        >
          <Icon name={open ? 'chevron_down' : 'chevron_right'} size={14} />
          <h2 className="cut">{name}</h2>
        </Press>
        {!tracks.every(isGenerated) && (
          <IconButton
            label={t(playing ? 'music.pause' : 'music.playCategory')}
            className="round soft"
            onClick={playing ? pause : play}
          >
            <Icon name={playing ? 'pause' : 'focus_now'} size={14} strokeWidth={2.2} />
          </IconButton>
        )}
      </header>
      <Collapse open={open}>
        {description && <p className="about">{description}</p>}
        <ul>{children}</ul>
      </Collapse>
    </section>
  );
}

function MusicSkeleton() {
  const long = useLong();
  // Nothing is drawn until `useLong` turns true, so a catalogue that comes sooner brings no
  // flicker.
  if (!long) return null;
  return (
    <div className="sounds" aria-busy>
      {['first', 'second', 'third'].map((section) => (
        <section key={section}>
          <header className="gap-3 pl-2">
            <Skeleton className="size-4" rounded={4} />
            <Skeleton className="h-4 w-36" rounded={6} />
            <Skeleton className="ml-auto size-8" rounded={16} />
          </header>
          {['first', 'second', 'third', 'fourth'].map((row) => (
            <div key={row} className="track-row gap-3">
              <Skeleton className="size-10" rounded={20} />
              <div className="grid flex-1 gap-2">
                <Skeleton className="h-3.5 w-44" rounded={6} />
                <Skeleton className="h-3 w-28" rounded={6} />
              </div>
              <Skeleton className="size-7" rounded={14} />
              <Skeleton className="size-7" rounded={14} />
            </div>
          ))}
        </section>
      ))}
    </div>
  );
}
