import { create } from 'zustand';
import { type Account, account } from './account';
import { type Credit, credit } from './credit';
import { type Growth, growth } from './growth';
import { type Lock, lock } from './lock';
import { type Look, look } from './look';
import { type Preferences, preferences } from './preferences';
import { type Saving, saving } from './saving';
import { type Settle, settle } from './settle';
import { type Tasks, tasks } from './tasks';
import { type Tick, tick } from './tick';
import { type TimeOff, timeOff } from './timeOff';
import { type Timer, timer } from './timer';
import { type Views, views } from './views';

export interface Tovrin
  extends Account,
    Credit,
    Growth,
    Lock,
    Look,
    Preferences,
    Saving,
    Settle,
    Tasks,
    Tick,
    TimeOff,
    Timer,
    Views {}

/** What the page knows, and all that can be done with it. */
export const useTovrin = create<Tovrin>()((...store) => ({
  ...account(...store),
  ...credit(...store),
  ...growth(...store),
  ...lock(...store),
  ...look(...store),
  ...preferences(...store),
  ...saving(...store),
  ...settle(...store),
  ...tasks(...store),
  ...tick(...store),
  ...timeOff(...store),
  ...timer(...store),
  ...views(...store),
}));
