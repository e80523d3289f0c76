import type { Page } from 'playwright-core';
import type { GroupTarget, SocialTab } from '../../src/renderer/src/store/places';
import { mondayOf, today } from '../../src/shared/days';
import { reply } from '../../test/service/router';
import { startStandIn } from '../../test/service/service';
import { signIn } from '../../test/support/app';
import { many } from './documents';
import { withPanel, workOfFrame } from './program';

/**
 * The notices take these in turn, and all carry the same fields in `data`, whatever their type.
 */
const TYPES = ['friend_accepted', 'cheer_reply', 'coop_discovered', 'mail_copy', 'group_badge', 'cofocus_invite'];

/** The best of a few, as nothing but the machine makes one better. */
async function scrolls(panel: Page, place: SocialTab | GroupTarget, rows: string): Promise<number> {
  await panel.evaluate((place) => window.useTovrin?.getState().goToPage('social', place), place);
  await panel.locator(rows).first().waitFor();
  const runs: number[] = [];
  // 300 is the most frames for one run. At the 60 pixels a frame of workOfFrame, a run ends after
  // 18,000 pixels, or sooner if the list does.
  for (let run = 0; run < 3; run++) runs.push(await workOfFrame(panel, 300));
  return Math.min(...runs);
}

/** The milliseconds of each frame while the pages of other people scroll, for somebody with many of them. */
export async function measureOthers(): Promise<{ friends: number; notices: number; members: number }> {
  // The remainders mix the rows: friend 5 is online and focusing, friend 6 is neither.
  const friends = many(300, (n) => ({
    ...{ friendship_id: n + 1, user_id: n + 1, name: `Friend ${n}`, online: n % 3 > 0, focusing: n % 5 === 0 },
    ...{ growth: { streak: n, weekly_minutes: n * 7 }, cofocus_minutes: n },
  }));
  // Newest first: ids fall from 1000 to 1, and each notice is ten minutes older than the one
  // before, so the list goes back almost seven days. The first ten are unread.
  const notifications = many(1000, (n) => ({
    ...{ id: 1000 - n, type: TYPES[n % TYPES.length], at: new Date(Date.now() - n * 600_000).toISOString() },
    ...{ read: n > 9, actorName: `Friend ${n}` },
    data: { reply_id: 'thanks', subject: 'Your week', mail_id: n, achievement_ids: ['firstFocus'], invite_id: n },
  }));
  const service = await startStandIn();
  // `fail` is given a whole answer here, with status 200, so the panel gets this list as a
  // success.
  service.fail('GET /api/friends', { answer: reply(200, { friends }) });
  service.fail('GET /api/notifications', { answer: reply(200, { notifications }) });
  const group = service.groups.found('The long table', service.people.ada);
  Object.assign(group, { visibility: 'public', mode: 'hardcore' });
  service.groups.crowd(group, 199);
  // Nobody asks for it over the list.
  group.members.get(service.people.ada)?.commitments.set(mondayOf(today()), { daily: null, weekly: null });
  try {
    return await withPanel(async (panel) => {
      await panel.evaluate(() => window.api.prefs.set({ onboarded: true, tourSeen: true }));
      await signIn(panel, service.people.ada);
      return {
        friends: await scrolls(panel, 'friends', '.friend-row'),
        notices: await scrolls(panel, 'notifications', '.feed > li'),
        members: await scrolls(panel, { group: group.id, at: 'members' }, '.member'),
      };
    }, service.address);
  } finally {
    await service.close();
  }
}
