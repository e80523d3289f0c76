import { create, type StateCreator } from 'zustand';
import { type Account, account } from './account';
import { type Ai, ai } from './ai';
import { type Alarms, alarms } from './alarms';
import { type Backgrounds, backgrounds } from './backgrounds';
import { type Bubbles, bubbles } from './bubbles';
import { type Ceremonies, ceremonies } from './ceremonies';
import { type Company, company } from './company';
import { type Credit, credit } from './credit';
import { type Growth, growth } from './growth';
import { type Holds, holds } from './holds';
import { type Invitations, invitations } from './invitations';
import { type Library, library } from './library';
import { type Lists, lists } from './lists';
import { type Lock, lock } from './lock';
import { type Look, look } from './look';
import { type Music, music } from './music';
import { type Nudges, nudges } from './nudges';
import { type Onboarding, onboarding } from './onboarding';
import { type Places, places } from './places';
import { type Preferences, preferences } from './preferences';
import { type Privacy, privacy } from './privacy';
import { type Publishing, publishing } from './publishing';
import { type Pulses, pulses } from './pulses';
import { type Reach, reach } from './reach';
import { type Reminders, reminders } from './reminders';
import { type Removal, removal } from './removal';
import { type Rollover, rollover } from './rollover';
import { type Rooms, rooms } from './rooms';
import { type Saving, saving } from './saving';
import { type SessionPlan, sessionPlan } from './sessionPlan';
import { type Settle, settle } from './settle';
import { type Stories, stories } from './stories';
import { type Strangers, strangers } from './strangers';
import { type Surveys, surveys } from './surveys';
import { type Sync, sync } from './sync';
import { type Tasks, tasks } from './tasks';
import { type Templates, templates } from './templates';
import { type Tick, tick } from './tick';
import { type TimeOff, timeOff } from './timeOff';
import { type Timer, timer } from './timer';
import { type TodayGate, todayGate } from './todayGate';
import { type Views, views } from './views';

export interface Tovrin
  extends Account,
    Ai,
    Alarms,
    Backgrounds,
    Bubbles,
    Ceremonies,
    Company,
    Credit,
    Growth,
    Holds,
    Invitations,
    Library,
    Lists,
    Lock,
    Look,
    Music,
    Nudges,
    Onboarding,
    Places,
    Preferences,
    Privacy,
    Publishing,
    Pulses,
    Reach,
    Reminders,
    Removal,
    Rollover,
    Rooms,
    Saving,
    SessionPlan,
    Settle,
    Stories,
    Strangers,
    Surveys,
    Sync,
    Tasks,
    Templates,
    Tick,
    TimeOff,
    Timer,
    TodayGate,
    Views {}

const all: StateCreator<Tovrin> = (...store) => ({
  ...account(...store),
  ...ai(...store),
  ...alarms(...store),
  ...backgrounds(...store),
  ...bubbles(...store),
  ...ceremonies(...store),
  ...company(...store),
  ...credit(...store),
  ...growth(...store),
  ...holds(...store),
  ...invitations(...store),
  ...library(...store),
  ...lists(...store),
  ...lock(...store),
  ...look(...store),
  ...music(...store),
  ...nudges(...store),
  ...onboarding(...store),
  ...places(...store),
  ...preferences(...store),
  ...privacy(...store),
  ...publishing(...store),
  ...pulses(...store),
  ...reach(...store),
  ...reminders(...store),
  ...removal(...store),
  ...rollover(...store),
  ...rooms(...store),
  ...saving(...store),
  ...sessionPlan(...store),
  ...settle(...store),
  ...stories(...store),
  ...strangers(...store),
  ...surveys(...store),
  ...sync(...store),
  ...tasks(...store),
  ...templates(...store),
  ...tick(...store),
  ...timeOff(...store),
  ...timer(...store),
  ...todayGate(...store),
  ...views(...store),
});

export const createTovrin = () => create<Tovrin>()(all);

/** The page's knowledge, and all that can be done with it. */
export const useTovrin = createTovrin();
