import { scopeTicket } from '../../sync/scope';
import { REST_GREETING_OFF_KEY } from '../bubbles';
import { useTovrin } from '../index';
import { canReadKept, keep, readKept } from '../kept';
import { readMark, setMark } from '../pacing';
import { isRestingToday } from '../timeOff';
import { ask, isQuiet, say } from './say';

/** Words for the moment: they want no answer, and do not come back. */

/** The day on which a rest day was last greeted. */
const GREETED_ON = 'tovrin.timeOff.greetedDay';

/** On a day off the pet greets once. */
export function greetRestDay(): void {
  const state = useTovrin.getState();
  const { t, timeOff, timeOffWelcome, timeOffReturn, churnPrompt } = state;
  if (!timeOff || !isRestingToday(state) || !canReadKept()) return;
  if (readKept(REST_GREETING_OFF_KEY) || readKept(GREETED_ON) === timeOff.today) return;
  if (timeOffWelcome || timeOffReturn || churnPrompt || !isQuiet(state)) return;
  keep(GREETED_ON, timeOff.today);
  const buttons = [t('timeoff.greeting.off'), t('timeoff.greeting.ok')];
  useTovrin.setState({
    aiBubble: { kind: 'encourage', greeting: 'rest', text: t('timeoff.greeting'), face: 'delighted', buttons },
  });
}

const ENCOURAGED_AT = 'tovrin.encourage.lastAt';
const ENCOURAGE_PAUSE_MS = 25 * 60 * 1000;

/** A kind word at the end of a focus, seldom, and fit for the hour and the user's energy. */
export async function encourage(): Promise<void> {
  const ticket = scopeTicket();
  const { mode, features } = await window.api.ai.getSettings();
  if (mode === 'off' || !features.encourage) return;
  if (!canReadKept() || Math.abs(Date.now() - readMark(ENCOURAGED_AT)) < ENCOURAGE_PAUSE_MS) return;
  const { progression, t } = useTovrin.getState();
  const moment = {
    moment: 'session-complete',
    timeOfDay: timeOfDay(new Date().getHours()),
    streak: progression?.streak,
    energyBand: energyBand(progression?.energy ?? 100),
  };
  const answer = await ask('encourage', moment, ticket);
  if (!answer?.text) return;
  setMark(ENCOURAGED_AT, Date.now());
  const { text, face = 'laugh', button, usedFallback: canned } = answer;
  say({ kind: 'encourage', text, face, buttons: [button || t('bubble.encourageOk')], canned }, ticket);
}

export function timeOfDay(hour: number): 'morning' | 'afternoon' | 'evening' | 'night' {
  if (hour < 5 || hour >= 22) return 'night';
  if (hour < 12) return 'morning';
  return hour < 17 ? 'afternoon' : 'evening';
}

export function energyBand(energy: number): 'low' | 'mid' | 'high' {
  if (energy < 35) return 'low';
  return energy < 70 ? 'mid' : 'high';
}
