import type { AiPayloads, AiResult } from '../../../../shared/ai/request';
import { type ScopeTicket, scopeCurrent } from '../../sync/scope';
import { type AiBubble, isOnAir } from '../bubbles';
import { type Tovrin, useTovrin } from '../index';
import { isBusy, isTaken } from '../reminders';

/** The pet speaks already, or would not be seen. */
const isMute = (state: Tovrin): boolean => state.aiBubble !== null || state.modalOpen > 0 || isOnAir(state);

/** Whether the pet may begin to speak by itself. */
export const isQuiet = (state: Tovrin): boolean => !isMute(state) && !isBusy(state, Date.now());

/** While the pet is happy about something, its words wait this long at a time, and so often at most. */
const PAUSE_MS = 600;
const PAUSES = 8;

/** A message for the moment alone: where it finds no room, it is gone. */
export function say(bubble: AiBubble, ticket: ScopeTicket, paused = 0): void {
  const state = useTovrin.getState();
  if (!scopeCurrent(ticket) || isMute(state) || isTaken(state)) return;
  if (!state.isCelebrating) useTovrin.setState({ aiBubble: bubble });
  else if (paused < PAUSES) setTimeout(say, PAUSE_MS, bubble, ticket, paused + 1);
}

/** Has the AI say something for the pet. Undefined when the user has changed: it would speak of somebody else's day. */
export async function ask<Feature extends 'encourage' | 'fun' | 'reflect'>(
  feature: Feature,
  payload: AiPayloads[Feature],
  ticket: ScopeTicket,
): Promise<AiResult | undefined> {
  if (!scopeCurrent(ticket)) return undefined;
  const { lang: locale } = useTovrin.getState();
  const answer = await window.api.ai.complete({ feature, persona: 'cheerful', locale, payload });
  return scopeCurrent(ticket) ? answer : undefined;
}
