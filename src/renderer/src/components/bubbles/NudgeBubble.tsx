/*
 * Turns whichever message the store holds for the pet into one shape, CardProps, and hands that to
 * the card of the current window. A bubble comes before a reminder, and with neither nothing is
 * drawn. The answers are closures over store actions, so the cards need to know nothing of
 * reminders or reactions and just call onClick.
 */
import { pageMode } from '../../start/mode';
import { type AiBubble, shownBubble } from '../../store/bubbles';
import { useTovrin } from '../../store/index';
import { type ActiveNudge, nudgeText } from '../../store/reminders';
import { useT } from '../../useT';
import { type CardProps, CompanionCard, PanelCard } from './cards';
import { fitReaction } from './fitReaction';
import { NUDGE_ICON } from './nudgeIcons';

interface NudgeBubbleProps {
  /** In the panel: at the pet, or at the bottom of a screen that has none. */
  placement?: 'blob' | 'bottom';
  /** In the companion: in the middle, where there is no pet. */
  centered?: boolean;
}

/** The pet's present message, with the answers to it. */
export function NudgeBubble({ placement = 'blob', centered = false }: NudgeBubbleProps) {
  const t = useT();
  const bubble = useTovrin(shownBubble);
  const nudge = useTovrin((state) => state.activeNudge);
  // The nudge is not cleared when a bubble takes its place here, so it can show once the bubble is
  // gone.
  const said = bubble ? saidByCard(bubble, t) : nudge && saidByReminder(nudge, t);
  if (!said) return null;
  return pageMode() === 'companion' ? (
    <CompanionCard {...said} centered={centered} />
  ) : (
    <PanelCard {...said} reminds={!bubble} placement={placement} />
  );
}

type T = ReturnType<typeof useT>;

function saidByReminder(nudge: ActiveNudge, t: T): CardProps {
  const { respondNudge } = useTovrin.getState();
  return {
    message: t(nudgeText(nudge)),
    emoji: NUDGE_ICON[nudge.kind],
    actions: [
      { label: t('nudge.notNow'), icon: 'close', onClick: () => respondNudge('no') },
      { label: t('nudge.done'), icon: 'check', primary: true, onClick: () => respondNudge('done') },
    ],
  };
}

const INVITATIONS = ['fun.invite.v0', 'fun.invite.v1', 'fun.invite.v2'] as const;

function saidByCard(bubble: AiBubble, t: T): CardProps {
  const { kind, text: message, greeting, variant = 0, action, canned } = bubble;
  // Empty labels go first, so that last and every position below count only the buttons that are
  // drawn.
  const buttons = bubble.buttons.filter(Boolean);
  const { resolveInterestInvite, silenceRestGreeting, dismissAiBubble, respondFun, goToPage } = useTovrin.getState();
  if (kind === 'invite') {
    // A variant without a text of its own, such as 3, falls back to the first.
    return {
      message: t(INVITATIONS[variant] ?? INVITATIONS[0]),
      actions: [
        { label: t('fun.invite.off'), onClick: () => resolveInterestInvite('off') },
        { label: t('fun.invite.ignore'), onClick: () => resolveInterestInvite('ignore') },
        { label: t('fun.invite.go'), primary: true, onClick: () => resolveInterestInvite('go') },
      ],
    };
  }
  const last = buttons.length - 1;
  if (kind === 'encourage') {
    // Under a greeting with three buttons, 0 and 1 silence and 2 dismisses. A lone button is the
    // last one, so it dismisses.
    const press = (at: number) => (greeting && at < last ? silenceRestGreeting : dismissAiBubble);
    // Without written, a greeting or canned text gets no buttons for objecting or for reasons.
    return {
      message,
      actions: buttons.map((label, at) => ({ label, primary: at === last, onClick: press(at) })),
      written: greeting || canned ? undefined : bubble,
    };
  }
  /** One that invites the user to do something says which answer does it. */
  const acts = (at: number) => action === 'set-interests' && at === last;
  // Only the drawn label is shortened. respondFun gets the position, so what is recorded does not
  // depend on the words shown.
  return {
    message,
    actions: buttons.map((label, at) => ({
      label: fitReaction(label, at, buttons.length, message, t),
      primary: acts(at),
      // The answer is passed on before the page changes. Of three buttons under 'set-interests',
      // only the one at 2 goes on to the settings.
      onClick() {
        respondFun(at);
        if (acts(at)) goToPage('settings', { tab: 'ai', at: 'funTouches' });
      },
    })),
    written: bubble,
  };
}
