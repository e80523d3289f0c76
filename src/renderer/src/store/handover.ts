import { isNumber, isRecord, type Json, text } from '../../../shared/read';
import { pageMode } from '../start/mode';
import { type AiBubble, type BubblePanel, readBubble } from './bubbles';
import { keep, readKeptRecord } from './kept';
import type { PageRequest } from './places';

/**
 * Only the panel has pages, and room for more than an answer. A page that the user asks for in the companion waits here
 * while the panel takes its place.
 */

const BUBBLE = 'tovrin.bubbleHandoff';
const PAGE = 'tovrin.pageHandoff';
/** A change of window takes less. */
const FRESH_MS = 15_000;

function leave(key: string, what: object): void {
  keep(key, JSON.stringify({ ...what, at: Date.now() }));
  window.api.window.setMode('panel').catch(() => undefined);
}

function take(key: string): Json {
  const { at, ...left } = readKeptRecord(key);
  keep(key, null);
  return pageMode() === 'panel' && isNumber(at) && Date.now() - at <= FRESH_MS ? left : {};
}

export const handOverPage = (request: PageRequest): void => leave(PAGE, request);
/** With what is to be open beside it. */
export const handOverBubble = (bubble: AiBubble, panel: BubblePanel): void => leave(BUBBLE, { bubble, panel });

export function takePage(): PageRequest | null {
  const { page, target } = take(PAGE);
  return text(page) ? ({ page, target } as PageRequest) : null;
}

export function takeBubble(): { aiBubble: AiBubble; openBubblePanel: BubblePanel } | null {
  const { bubble, panel } = take(BUBBLE);
  const aiBubble = isRecord(bubble) ? readBubble(bubble) : null;
  return aiBubble && (panel === 'report' || panel === 'why') ? { aiBubble, openBubblePanel: panel } : null;
}
