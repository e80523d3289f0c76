/*
 * Gathers the English texts of all the areas imported here into one flat object, in which a text
 * is found by its full dotted key, such as 'hall.title'. Each area keeps its texts in a module of
 * its own, and the object below copies them in when this module loads. A new area therefore needs
 * two lines, an import and a spread: with the import alone, its keys stay out of the catalog.
 */
import { account } from './account';
import { achievements } from './achievements';
import { ai } from './ai';
import { breaks } from './breaks';
import { canned } from './canned';
import { charts } from './charts';
import { cheers } from './cheers';
import { cofocus } from './cofocus';
import { common } from './common';
import { constellation } from './constellation';
import { core } from './core';
import { devices } from './devices';
import { expeditions } from './expeditions';
import { filters } from './filters';
import { focus } from './focus';
import { fun } from './fun';
import { groupBadges } from './groupBadges';
import { groupCharts } from './groupCharts';
import { groupGoals } from './groupGoals';
import { groupInvites } from './groupInvites';
import { groupSessions } from './groupSessions';
import { groupSettings } from './groupSettings';
import { groups } from './groups';
import { growth } from './growth';
import { hall } from './hall';
import { history } from './history';
import { interests } from './interests';
import { journey } from './journey';
import { minimal } from './minimal';
import { moderation } from './moderation';
import { music } from './music';
import { notifications } from './notifications';
import { nudges } from './nudges';
import { onboarding } from './onboarding';
import { overlay } from './overlay';
import { panel } from './panel';
import { pet } from './pet';
import { plan } from './plan';
import { planCheck } from './planCheck';
import { planPrompts } from './planPrompts';
import { profile } from './profile';
import { projects } from './projects';
import { prompts } from './prompts';
import { recurring } from './recurring';
import { settings } from './settings';
import { social } from './social';
import { start } from './start';
import { stories } from './stories';
import { strangers } from './strangers';
import { timeoff } from './timeoff';
import { today } from './today';
import { tours } from './tours';
import { twitch } from './twitch';
import { updates } from './updates';
import { weekly } from './weekly';

/**
 * Later spreads win: if two areas held the same key, the text of the lower one would replace the
 * other, and the compiler accepts that between spreads. File names don't rule this out, since a
 * module can hold several prefixes: music also brings 'bg.', and journey brings 'ceremony.'.
 * Plural forms stay separate keys, so history gives 'history.dayTotal#one' and
 * 'history.dayTotal#other' but no plain 'history.dayTotal'. The exact text types come from "as
 * const" in each module; the one here makes the merged keys read-only for the compiler and freezes
 * nothing at run time.
 */
export const catalog = {
  ...account,
  ...achievements,
  ...ai,
  ...breaks,
  ...canned,
  ...charts,
  ...cheers,
  ...cofocus,
  ...common,
  ...constellation,
  ...core,
  ...devices,
  ...expeditions,
  ...filters,
  ...focus,
  ...fun,
  ...groupBadges,
  ...groupCharts,
  ...groupGoals,
  ...groupInvites,
  ...groupSessions,
  ...groupSettings,
  ...groups,
  ...growth,
  ...hall,
  ...history,
  ...interests,
  ...journey,
  ...minimal,
  ...moderation,
  ...music,
  ...notifications,
  ...nudges,
  ...onboarding,
  ...overlay,
  ...panel,
  ...pet,
  ...plan,
  ...planCheck,
  ...planPrompts,
  ...profile,
  ...projects,
  ...prompts,
  ...recurring,
  ...settings,
  ...social,
  ...start,
  ...stories,
  ...strangers,
  ...timeoff,
  ...today,
  ...tours,
  ...twitch,
  ...updates,
  ...weekly,
} as const;
