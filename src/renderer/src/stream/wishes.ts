import { isGenerated, type MusicCatalogue, type MusicTrack } from '../../../shared/media/music';
import type { PlayerState } from '../../../shared/media/player';
import { ALL } from '../../../shared/media/queue';
import { ownedHats, pickHat } from '../../../shared/pet/hats';
import type { TwitchRedemption } from '../../../shared/stream';
import { useTovrin } from '../store/index';
import { accessibleTracks } from '../store/music';
import { scopeCurrent, scopeTicket } from '../sync/scope';
import { matchSoundscape } from './soundscape';

/** Both together end a little before the core gives the points back. */
const FETCH_MS = 14_000;
const START_MS = 5_000;

const { getState, subscribe } = useTovrin;

/** Does what a viewer has paid for. Answers whether it came true. */
export async function carryOut({ reward, input }: TwitchRedemption): Promise<boolean> {
  if (reward === 'hat') return lendHat();
  return reward === 'soundscape' && playWanted(input);
}

/** Another hat than the one that is shown. */
function lendHat(): boolean {
  const { streamSessionHat, plusHat, blobSkin, progression, setStreamSessionHat } = getState();
  const level = progression?.overallLevel ?? 1;
  const hat = pickHat(ownedHats(level, blobSkin === 'plus', streamSessionHat ?? plusHat));
  if (hat) setStreamSessionHat(hat);
  return hat !== undefined;
}

async function playWanted(text: string): Promise<boolean> {
  const ticket = scopeTicket();
  const found = await within(FETCH_MS, find(text));
  // A track that comes too late must not begin to play: the points are back by then.
  return found !== null && scopeCurrent(ticket) && (await play(found));
}

/** Null when it takes longer. */
async function within<T>(ms: number, work: Promise<T>): Promise<T | null> {
  let limit: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<null>((resolve) => {
    limit = setTimeout(resolve, ms, null);
  });
  return Promise.race([work, late]).finally(() => clearTimeout(limit));
}

interface Found {
  track: MusicTrack;
  catalogue: MusicCatalogue;
}

/** The track that is meant, once it can be played. */
async function find(text: string): Promise<Found | null> {
  const catalogue = getState().musicCatalog?.data ?? (await getState().loadMusicCatalog());
  const track = catalogue && matchSoundscape(text, catalogue.tracks, catalogue.categories);
  return track && (isGenerated(track) || (await fetch(track))) ? { track, catalogue } : null;
}

const fetch = async ({ id, audioVersion }: MusicTrack): Promise<boolean> =>
  (await window.api.music.ensure(id, audioVersion)).ok;

/** Whether it has come. The player says so itself; an error of an earlier track says nothing. */
async function play({ track, catalogue }: Found): Promise<boolean> {
  const sounds = (music: PlayerState) => music.track?.id === track.id && music.playing && music.loadingId === null;
  const already = sounds(getState().music);
  let end = () => {};
  const told = new Promise<boolean>((resolve) => {
    end = subscribe(({ music }, { music: before }) => {
      const hasFailed = music.error !== null && before.error === null;
      const hasLoaded = before.loadingId === track.id && music.loadingId !== track.id;
      // One that the user has paused on its way is there, and sounds when they go on.
      if (sounds(music) || hasFailed || hasLoaded) resolve(!hasFailed && music.track?.id === track.id);
    });
  });
  getState().musicPlay(track, accessibleTracks(catalogue), ALL);
  const hasCome = already || (await within(START_MS, told));
  end();
  return hasCome === true;
}
