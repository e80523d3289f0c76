import type { NudgeKind } from '../../../../shared/progression/nudges';
import { pageMode } from '../../start/mode';
import { useTovrin } from '../../store/index';
import { nudgeText } from '../../store/reminders';
import { useT } from '../../useT';
import type { IconName } from '../kit/icons';
import { type Action, CompanionCard, PanelCard } from './cards';

const NUDGE_ICON: Readonly<Record<NudgeKind, IconName>> = {
  water: 'hydrate',
  posture: 'track_body',
  eyeRest: 'eye',
  breathing: 'breathe',
  standUp: 'standup',
};

interface NudgeBubbleProps {
  /** In the panel: at the pet, or at the bottom of a screen that has none. */
  placement?: 'blob' | 'bottom';
  /** In the companion: in the middle, where there is no pet. */
  centered?: boolean;
}

/** What the pet says now, with the answers to it. */
export function NudgeBubble({ placement = 'blob', centered = false }: NudgeBubbleProps) {
  const t = useT();
  const nudge = useTovrin((state) => state.activeNudge);
  const respond = useTovrin((state) => state.respondNudge);
  if (!nudge) return null;
  const actions: Action[] = [
    { label: t('nudge.notNow'), icon: 'close', onClick: () => respond('no') },
    { label: t('nudge.done'), icon: 'check', primary: true, onClick: () => respond('done') },
  ];
  const said = { message: t(nudgeText(nudge)), emoji: NUDGE_ICON[nudge.kind], actions };
  return pageMode() === 'companion' ? (
    <CompanionCard {...said} centered={centered} />
  ) : (
    <PanelCard {...said} placement={placement} />
  );
}
