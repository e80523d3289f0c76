import { isGenerated, type MusicCatalogue, type MusicTrack } from '../../../shared/media/music';
import type { PlayerState } from '../../../shared/media/player';
import { ALL } from '../../../shared/media/queue';
import type { TwitchRedemption } from '../../../shared/stream';
import { ownedHats, pickHat } from '../components/customize/hats';
import { useTovrin } from '../store/index';
import { accessibleTracks } from '../store/music';
import { scopeCurrent, scopeTicket } from '../sync/scope';
import { matchSoundscape } from './soundscape';

/** A little before the core gives the points back. */
const LIMIT_MS = 18_000;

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
  let limit: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<false>((resolve) => {
    limit = setTimeout(resolve, LIMIT_MS, false);
  });
  try {
    const catalogue = getState().musicCatalog?.data ?? (await Promise.race([getState().loadMusicCatalog(), late]));
    const track = catalogue && matchSoundscape(text, catalogue.tracks, catalogue.categories);
    if (!track) return false;
    // What comes too late must not begin to play: the points are back by then.
    const isHere = isGenerated(track) || (await Promise.race([fetch(track), late]));
    return isHere && scopeCurrent(ticket) && (await play(track, catalogue, late));
  } finally {
    clearTimeout(limit);
  }
}

const fetch = async ({ id, audioVersion }: MusicTrack): Promise<boolean> =>
  (await window.api.music.ensure(id, audioVersion)).ok;

/** Whether it sounds. The player says so itself; an error of an earlier track says nothing. */
async function play(track: MusicTrack, catalogue: MusicCatalogue, late: Promise<false>): Promise<boolean> {
  const sounds = (music: PlayerState) => music.track?.id === track.id && music.playing && music.loadingId === null;
  const already = sounds(getState().music);
  let end = () => {};
  const told = new Promise<boolean>((resolve) => {
    end = subscribe(({ music }, { music: before }) => {
      const hasFailed = music.error !== null && before.error === null;
      const isGivenUp = before.loadingId === track.id && music.loadingId !== track.id;
      if (sounds(music)) resolve(true);
      else if (hasFailed || isGivenUp) resolve(false);
    });
  });
  getState().musicPlay(track, accessibleTracks(catalogue), ALL);
  const plays = already || (await Promise.race([told, late]));
  end();
  return plays;
}
