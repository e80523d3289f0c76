import { useTovrin } from '../index';
import { keepLastLook } from '../look';
import { followAccount } from './account';
import { followAlarms } from './alarms';
import { followAttention } from './attention';
import { followBreakOffer } from './breakOffer';
import { followCompany } from './company';
import { followDay } from './day';
import { followFriends } from './friends';
import { followGrowth } from './growth';
import { followInvitations } from './invitations';
import { followLinks } from './links';
import { followLists } from './lists';
import { followLive } from './live';
import { followLook } from './look';
import { followMusic } from './music';
import { followNudges } from './nudges';
import { followPreferences } from './preferences';
import { followPrivacy } from './privacy';
import { followPublishing } from './publishing';
import { followReach } from './reach';
import { followRooms } from './rooms';
import { followSaves } from './saves';
import { followScenes } from './scenes';
import { followSessionBreak } from './sessionBreak';
import { followSharedFocus } from './sharedFocus';
import { endAll } from './source';
import { followSpeech } from './speech';
import { followStories } from './stories';
import { followStrangers } from './strangers';
import { followStream } from './stream';
import { followTimeOff } from './timeOff';
import { followTimer } from './timer';

/** The order in which the core is asked. */
const SOURCES = [
  followAttention,
  followSharedFocus,
  followRooms,
  followTimer,
  followBreakOffer,
  followSessionBreak,
  followGrowth,
  followPreferences,
  followPrivacy,
  followDay,
  followLists,
  followAlarms,
  followTimeOff,
  followAccount,
  followLive,
  followCompany,
  followFriends,
  followPublishing,
  followLook,
  followMusic,
  followNudges,
  followSpeech,
  followLinks,
  followInvitations,
  followReach,
  followScenes,
  followStories,
  followStrangers,
  followStream,
  followSaves,
];

/**
 * Fills the store from the core and keeps it equal; returns the function that ends it. For the main window's page
 * alone: the timer's news is credited once.
 */
export function connect(): () => void {
  const reads: Promise<unknown>[] = [];
  const ends = SOURCES.map((follow) => follow((read) => reads.push(read)));
  // A page without its data still has to open.
  void Promise.allSettled(reads).then(() => {
    useTovrin.setState({ hydrated: true });
    // A signed-in user waits for the first sync.
    if (!useTovrin.getState().account?.signedIn) useTovrin.getState().armCeremonies();
    // Without the user's level nobody knows how much of the look is open.
    if (useTovrin.getState().progression) keepLastLook(useTovrin.getState());
  });
  return endAll(...ends);
}
