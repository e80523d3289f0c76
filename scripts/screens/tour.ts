import type { Page } from 'playwright-core';
import type { Catalog } from '../../src/i18n/translate';
import {
  type AnyTarget,
  type PageKey,
  type PanelTab,
  SETTINGS_TABS,
  SKY_TABS,
  SOCIAL_TABS,
  TIME_OFF_TABS,
} from '../../src/renderer/src/store/places';
import { GROUP_TABS } from '../../src/shared/stories/destinations';
import type { StandIn } from '../../test/service/service';
import { CELEBRATION, keepCalm, signIn } from '../../test/support/app';
import { cutOff } from './cutOff';

/** The smallest panel that a user can make, unless a display is lower. */
const SIZE = { width: 620, height: 768 };

type Place = [name: string, page: PageKey, target?: AnyTarget];

const TABS: readonly PanelTab[] = ['focus', 'today', 'tomorrow'];

/** Menus with the longest labels, each with its tab and what opens it. */
const MENUS: readonly [name: string, tab: PanelTab, opener: string][] = [
  ['menu', 'focus', '.menu-opener'],
  ['menu-task', 'today', '.task .icon-btn[aria-haspopup="dialog"]'],
];

/** Every page of the panel at each of its tabs. */
const places = (group: number): readonly Place[] => [
  ...SETTINGS_TABS.map((tab): Place => [`settings-${tab}`, 'settings', { tab }]),
  ...TIME_OFF_TABS.map((tab): Place => [`timeoff-${tab}`, 'timeoff', { tab }]),
  ...[...SKY_TABS, 'gallery' as const].map((at): Place => [`sky-${at}`, 'constellation', { at }]),
  ...SOCIAL_TABS.map((tab): Place => [`social-${tab}`, 'social', tab]),
  ...GROUP_TABS.map((at): Place => [`group-${at}`, 'social', { group, at }]),
  ['customize-free', 'customize', { skin: 'free' }],
  ['customize-plus', 'customize', { skin: 'plus' }],
  ['journey-tier', 'journey', { tier: 1 }],
  ['journey-level', 'journey', { level: 3 }],
  ...(['growth', 'journey', 'hall', 'charts', 'history', 'templates', 'tags', 'projects'] as const).map(
    (page): Place => [page, page],
  ),
  ...(['music', 'backgrounds'] as const).map((page): Place => [page, page]),
];

/** Somebody with a day, friends and a group, so that the pages have something to say. */
export async function settleIn(panel: Page, { people, friends, groups }: StandIn): Promise<number> {
  const { ada, ben, abroad } = people;
  for (const friend of [ben, ...abroad]) friends.befriend(ada, friend);
  const group = groups.found('Early birds', ada, ben, ...abroad);
  await panel.evaluate(() => window.api.prefs.set({ onboarded: true, tourSeen: true }));
  await panel.emulateMedia({ reducedMotion: 'reduce' });
  await signIn(panel, ada);
  await panel.evaluate(() => {
    const { addTask, setPreferences } = window.useTovrin?.getState() ?? {};
    setPreferences?.({ tourSeen: true });
    addTask?.('Essay');
    addTask?.('Call Mum');
  });
  // Celebrations of all this would lie over the pages.
  await keepCalm(panel);
  return group.id;
}

interface Speech {
  lang: string;
  catalog: Catalog;
}

/** The page speaks from this catalog, whatever it was built with, and whatever language its account has. */
const speak = (panel: Page, speech: Speech) =>
  panel.evaluate(({ lang, catalog }) => {
    const rules = new Intl.PluralRules(lang);
    const t = (key: string, vars: Record<string, string | number> = {}) => {
      const number = vars.count ?? vars.n ?? Object.values(vars).find((value) => typeof value === 'number');
      // As the program does it: 0 is no singular in Portuguese.
      const isOne = typeof number === 'number' && !(number === 0 && lang.startsWith('pt'));
      const form = isOne ? rules.select(number) : 'other';
      const text = catalog[`${key}#${form}`] ?? catalog[`${key}#other`] ?? catalog[key] ?? key;
      return Object.entries(vars).reduce((said, [name, value]) => said.replaceAll(`{${name}}`, `${value}`), text);
    };
    const own = Object.assign(t, { lang });
    window.useTovrin?.setState({ lang: lang as 'en', t: own as never, speak: async () => undefined });
  }, speech);

interface Seen {
  name: string;
  /** Labels that are cut off or covered, each with where it stands. */
  faults: string[];
}

/** Opens every tab and page of the panel, one after the other, and the first tab again at the end. */
export async function visitAll(
  panel: Page,
  group: number,
  onScreen: (name: string) => Promise<unknown> = async () => {},
): Promise<void> {
  const turnTo = (tab: PanelTab) => panel.evaluate((tab) => window.useTovrin?.getState().setNavTo(tab), tab);
  const look = async (name: string) => {
    await panel.waitForTimeout(400);
    await panel
      .waitForFunction(() => !document.querySelector('.skeleton'), undefined, { timeout: 5000 })
      .catch(() => {});
    // The celebrations of all this lie over the page.
    while (await panel.locator('.sheet:has(.celebration, .climb)').count()) {
      await panel
        .locator(CELEBRATION)
        .press('Enter', { timeout: 2000 })
        .catch(() => {});
      await panel.waitForTimeout(300);
    }
    await onScreen(name);
  };
  for (const tab of TABS) {
    await turnTo(tab);
    await look(tab);
  }
  for (const [name, page, target] of places(group)) {
    await panel.evaluate(([page, target]) => window.useTovrin?.getState().goToPage(page, target as never), [
      page,
      target,
    ] as const);
    await look(name);
  }
  await turnTo('focus');
}

/** What is cut off for good: a page that comes late is still sliding in. */
async function faultsOf(panel: Page): Promise<string[]> {
  for (let looks = 1; ; looks += 1) {
    const faults = await panel.evaluate(cutOff);
    if (faults.length === 0 || looks === 10) return faults;
    await panel.waitForTimeout(200);
  }
}

/** Goes through the pages of the panel at its smallest, and tells what is cut off there. */
export async function goThrough(
  panel: Page,
  group: number,
  speech: Speech | null,
  onScreen: (name: string) => Promise<unknown> = async () => {},
): Promise<Seen[]> {
  await panel.setViewportSize(SIZE);
  if (speech) await speak(panel, speech);
  const seen: Seen[] = [];
  const look = async (name: string) => {
    const faults = await faultsOf(panel);
    await onScreen(name);
    seen.push({ name, faults });
  };
  await visitAll(panel, group, look);
  for (const [name, tab, opener] of MENUS) {
    await panel.evaluate((tab) => window.useTovrin?.getState().setNavTo(tab), tab);
    await panel.locator(opener).first().click();
    await panel.locator('.menu:not([inert])').waitFor();
    await look(name);
    await panel.keyboard.press('Escape');
  }
  return seen;
}
