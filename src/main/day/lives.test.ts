import { beforeEach, expect, test, vi } from 'vitest';
import type { Person } from '../../../test/service/people';
import { type Random, randomFrom, seeds } from '../../../test/support/random';
import {
  openWindows,
  type SyncedDevice,
  type SyncService,
  startSyncedDevice,
  startSyncService,
} from '../../../test/support/synced';
import { idsFrom } from '../../../test/support/syncedMocks';
import { stopTime } from '../../../test/support/time';
import type { Api } from '../../bridge/index';
import type { Tovrin } from '../../renderer/src/store/index';
import { DEFAULT_AI_SETTINGS } from '../../shared/ai/settings';
import { addDays, today } from '../../shared/days';

/**
 * Two people live the same weeks, to the minute. One quits the program at night and starts it in the morning. The other never
 * does: their computer sleeps, or stays on. Both must be received with the same words, and have the same in the end.
 */

/** More of them find more. */
const DAYS = Number(process.env.TEST_DAYS ?? 21);
const SECOND = 1000;
const MINUTE = 60 * SECOND;
async function pass(ms: number): Promise<void> {
  await vi.advanceTimersByTimeAsync(ms);
  // Parts of a page that are loaded on demand come in their own time.
  await vi.dynamicImportSettled();
}

/** So many days from now, at this hour. */
function at(days: number, hour: number, minute = 0): number {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + days, hour, minute).getTime();
}

beforeEach(() => {
  stopTime(new Date(2026, 7, 3, 9));
  openWindows();
  offlineUntil = 0;
});

/** Until then the network is not there. */
let offlineUntil = 0;
const weather = () => (Date.now() < offlineUntil ? 'offline' : 'fine');

interface Life {
  quits: boolean;
  desk: SyncedDevice;
  /** They may have another computer with them when they are away. */
  laptop: SyncedDevice | null;
}

async function begin(service: SyncService, person: Person | null, quits: boolean, hasLaptop: boolean): Promise<Life> {
  const name = quits ? 'starts' : 'stays';
  const desk = startSyncedDevice(service, name, weather, { isWhole: true });
  const laptop = hasLaptop ? startSyncedDevice(service, `${name} with`) : null;
  await pass(5 * SECOND);
  const features = { ...DEFAULT_AI_SETTINGS.features, reflect: true, encourage: false };
  desk.run((_, core) => void core.ai.setSettings({ mode: 'hosted', funContent: false, features }));
  for (const device of [desk, laptop]) {
    if (person) void device?.signIn(person);
    await pass(5 * SECOND);
  }
  laptop?.sleep();
  return { quits, desk, laptop };
}

/** What the program has said by itself, and waits for an answer. */
function offered({ desk }: Life) {
  const { timeOffReturn, timeOffWelcome, reflection, pendingBreak, pendingStory, rolloverNoticeDay } = desk.state();
  return { timeOffReturn, timeOffWelcome, reflection, pendingBreak, pendingStory, rolloverNoticeDay };
}

/** What the user has. */
async function owned({ desk }: Life) {
  // The past learns what other computers have added to it with the next look at the day.
  desk.run((state) => void state.checkDayRollover());
  await pass(SECOND);
  const asked = desk.run((_, { history, progression }) =>
    Promise.all([history.list(), progression.getAchievements(), progression.getRaw()]),
  );
  await pass(1);
  const [past, badges, { days }] = await asked;
  const { currentDay, progression, tasks, templates, timeOff } = desk.state();
  return {
    currentDay,
    growth: { ...progression, energy: null, energyAt: 0, unsortedGrace: progression?.unsortedGrace?.seconds },
    // Pages may have heard of it at different times, and count on from there.
    energy: days[currentDay ?? '']?.energy,
    badges: badges.filter(({ unlocked }) => unlocked).map(({ id }) => id),
    alarms: desk.core().alarms.schedule?.items.map(({ title, scheduledAt }) => ({ title, scheduledAt })),
    tasks: tasks.map(({ title, done }) => ({ title, done })),
    templates: templates.map(({ title, archived = false, lastSpawned }) => ({ title, archived, lastSpawned })),
    past: past.map((day) => ({
      ...day,
      tasks: day.tasks.map(({ title, done, minutes }) => ({ title, done, minutes })),
    })),
    timeOff: { days: timeOff?.timeOffDays, leaves: timeOff?.leaves.map(({ from, to }) => ({ from, to })) },
  };
}

type Act = (state: Tovrin, core: Api) => unknown;
/** Both do it. */
type Both = (what: string, act: Act, ms?: number) => Promise<void>;

function deeds(random: Random, both: Both): (() => Promise<void>)[] {
  const minutes = random.pick([10, 16, 20]);
  const title = `Task ${random.below(1000)}`;
  const from = addDays(today(), random.below(4));
  const to = addDays(from, random.below(4));
  const focus = () => both(`focuses ${minutes}`, (state) => state.startFreeFocus(minutes), (minutes + 1) * MINUTE);
  return [
    focus,
    focus,
    focus,
    async () => {
      await both(`focuses ${minutes} of 25`, (state) => state.startFreeFocus(25), minutes * MINUTE);
      await both('stops', (state) => state.stopFocusSplit());
    },
    () => both(`plans ${title}`, (state) => state.addTask(title, { minutes: 20 })),
    () => both(`repeats ${title}`, (state) => state.makeTemplate({ title, chunks: [], tags: [] } as never)),
    () =>
      both('is to be reminded of what was repeated last', (state) => {
        const template = state.templates.at(-1);
        if (template) state.updateTemplateRecurrence(template.id, { type: 'daily', times: ['18:00'] });
      }),
    () => both('walks', (state) => state.logActivity(15)),
    () => both('takes today off', (state) => state.markTodayOff()),
    () => both(`is off from ${from} to ${to}`, (state) => state.addLeave(from, to)),
    () =>
      both('is back', (state) => {
        const leave = state.timeOff?.leaves.find(({ status }) => status === 'active');
        return leave && state.endLeave(leave);
      }),
    () => both('rests at weekends', (state) => state.setRestSchedule([0, 6])),
  ];
}

/** So many nights go by without them. On a laptop they may work meanwhile. */
async function stayAway(lives: readonly Life[], nights: number, staysOn: boolean, works: boolean): Promise<void> {
  for (const { desk, quits } of lives) {
    if (quits) desk.quit();
    else if (!staysOn) desk.sleep();
  }
  await pass(SECOND);
  // A focus may have kept them up.
  const first = new Date().getHours() < 6 ? 0 : 1;
  for (let night = first; night <= nights; night += 1) {
    const morning = at(Number(night > 0), 6);
    if (staysOn) await pass(morning - Date.now());
    else vi.setSystemTime(morning);
    if (!works || night === nights) continue;
    for (const { laptop } of lives) {
      laptop?.awake();
      laptop?.wake();
      await pass(5 * SECOND);
      laptop?.run((state, core) => {
        void core.progression.creditStoppedFocus(1200, { free: true });
        state.schedulePushSync();
      });
      await pass(5 * SECOND);
      laptop?.sleep();
    }
  }
}

/** Some desktops tell late that the computer is awake, and some networks are late. */
async function comeBack(lives: readonly Life[], staysOn: boolean, isLate: boolean, isOffline: boolean): Promise<void> {
  if (isOffline) offlineUntil = Date.now() + 10 * SECOND;
  for (const { desk, quits } of lives) {
    if (quits) desk.start();
    else if (!staysOn) desk.awake();
  }
  if (isLate) await pass(70 * SECOND);
  for (const { desk, quits } of lives) {
    if (quits) continue;
    if (!staysOn) desk.resume();
  }
  await pass(SECOND);
  // Until then the computer may have woken up by itself.
  for (const { desk, quits } of lives) if (!quits) desk.touch();
  await pass(20 * SECOND);
  await pass(20 * SECOND);
}

test.each(seeds(2))(
  'who never quits lives as somebody does who starts the program each morning (seed %i)',
  async (seed) => {
    const random = randomFrom(seed);
    idsFrom(seed);
    const service = startSyncService();
    const { ada, ben } = service.people;
    const isGuest = random.chance(0.2);
    const hasLaptop = !isGuest && random.chance(0.5);
    const starts = await begin(service, isGuest ? null : ada, true, hasLaptop);
    const stays = await begin(service, isGuest ? null : ben, false, hasLaptop);
    const lives = [starts, stays];

    const diary: string[] = [];
    const note = (what: string) => diary.push(`${new Date().toString().slice(0, 21)} ${what}`);
    const both: Both = async (what, act, ms = 5 * SECOND) => {
      note(what);
      for (const { desk } of lives) desk.run((state, core) => void act(state, core));
      await pass(ms);
    };
    const expectSame = async () => {
      // Who was received a minute later can sort yesterday's focus a minute longer.
      const ends = lives.map(
        ({ desk }) => desk.state().progression?.unsortedGrace?.expiresAt ?? Number.POSITIVE_INFINITY,
      );
      if (Math.min(...ends) < Date.now() + 2 * MINUTE) await pass(5 * MINUTE);
      expect(await owned(stays), diary.join('\n')).toEqual(await owned(starts));
    };

    const end = addDays(today(), DAYS);
    while (today() < end) {
      for (let left = random.below(4); left > 0; left -= 1) await random.pick(deeds(random, both))();
      if (random.chance(0.15)) {
        vi.setSystemTime(at(0, 23, 50));
        await both('focuses over midnight', (state) => state.startFreeFocus(20), 22 * MINUTE);
      }
      await expectSame();

      const nights = random.chance(0.7) ? 1 : 2 + random.below(6);
      const staysOn = nights === 1 && random.chance(0.2);
      const works = hasLaptop && random.chance(0.5);
      note(`is away for ${nights}${staysOn ? ', the computer is on' : ''}${works ? ', works elsewhere' : ''}`);
      await stayAway(lives, nights, staysOn, works);
      vi.setSystemTime(at(0, 7 + random.below(3), random.below(60)));
      await comeBack(lives, staysOn, random.chance(0.3), random.chance(0.3));
      for (const { desk } of lives) desk.run(() => desk.store().setState({ focusOnScreen: true }));
      note(`finds ${JSON.stringify(offered(starts))}`);
      expect(offered(stays), diary.join('\n')).toEqual(offered(starts));
      await expectSame();

      const files = random.chance(0.5);
      await both(files ? 'files' : 'declines', (state) => {
        state.dismissTimeOffWelcome();
        state.dismissRolloverNotice();
        return files ? state.backfillTimeOffReturn() : state.dismissTimeOffReturn();
      });
    }
    await expectSame();
  },
);
