import { absenceDue, decideReturn } from '../../../../shared/progression/absence';
import { decideWhatsNew } from '../../../../shared/stories/choice';
import { forThisPlatform, headOf } from '../../../../shared/stories/seen';
import { STORIES } from '../archive/builtIn';
import { useTovrin } from '../index';
import { canReadKept } from '../kept';
import { readMark, recentlySurveyed, setMark } from '../pacing';
import { isMomentBusy, knowsAbsence } from './returns';

/** The end of the last focus before the absence after which a story was last offered. */
const WELCOMED_AFTER = 'tovrin.storyReturnAck';

/** The story of this version's news, once; else a welcome for a user who was away, if nothing else asks for them. */
export async function offerStory(): Promise<void> {
  const { getState, setState } = useTovrin;
  if (window.startup.safe) return;
  const currentVersion = await window.api.app.getVersion();
  const { lastRunVersion, storiesSeen: seen, setPreferences } = getState();
  // The preferences could not be read.
  if (!seen) return;
  const news = decideWhatsNew({ lastRunVersion, currentVersion, seen, stories: STORIES });
  if (lastRunVersion !== currentVersion) setPreferences({ lastRunVersion: currentVersion });
  if (news) return setState({ pendingStory: news.id });
  if (!knowsAbsence(getState())) return;

  const now = Date.now();
  const anchor = getState().timeOff?.lastFocusAt ?? null;
  if (!absenceDue(anchor, now) || !canReadKept() || isMomentBusy(getState()) || recentlySurveyed(now)) return;
  const stories = STORIES.filter((story) => forThisPlatform(headOf(story)));
  const welcome = decideReturn({ anchor, ackAnchor: readMark(WELCOMED_AFTER), now, stories });
  if (!welcome) return;
  setMark(WELCOMED_AFTER, Number(anchor));
  setState({ pendingStory: welcome.id });
}
