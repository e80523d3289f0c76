/*
 * Shows the passing moments of the program: animations, cards, a tour and the celebrations.
 * Animations are replayed by remounting them, and the tour is mounted by a local flag. The drawer,
 * the look back, the welcome and the ceremonies get no props; the buttons write to the shared
 * store instead, the same one the rest of the program uses.
 */
import { useState } from 'react';
import type { AiBubble } from '../../../store/bubbles';
import { useTovrin } from '../../../store/index';
import { type Action, PanelCard } from '../../bubbles/cards';
import { StreakClimbStage } from '../../celebrations/climb/StreakClimbStage';
import { LevelUpCeremony } from '../../celebrations/LevelUpCeremony';
import { TierUpCeremony } from '../../celebrations/TierUpCeremony';
import { ReflectionCard } from '../../global/ReflectionCard';
import { ServerUnreachableDrawer } from '../../global/ServerUnreachableDrawer';
import { TimeOffWelcome } from '../../prompts/TimeOffWelcome';
import { Button } from '../Button';
import { ErrorLottie, SuccessLottie } from '../Lottie';
import { SpotlightTour } from '../SpotlightTour';
import { Part, say } from './parts';

/**
 * Title and body are keys of texts, not the texts themselves. The first and last selectors match
 * elements marked with data-kit in this section; no element here carries "nowhere", so the middle
 * step shows a tour whose target is absent.
 */
const TOUR = [
  { selector: '[data-kit="again"]', title: 'tour.focusTitle', body: 'tour.focusBody' },
  { selector: '[data-kit="nowhere"]', title: 'tour.logBreakTitle', body: 'tour.logBreakBody' },
  { selector: '[data-kit="lines"]', title: 'tour.growthTitle', body: 'tour.growthBody' },
] as const;

/**
 * These labels pass through say while the module loads, outside any render, so say must not depend
 * on a React hook.
 */
const ANSWERS: readonly Action[] = [
  { label: say('Not now'), icon: 'close', onClick() {} },
  { label: say('Done'), icon: 'check', primary: true, onClick() {} },
];

/**
 * Given whole to the second card as written, while its text is also passed as the message. Both
 * come from here, so they cannot drift apart.
 */
const CARD: AiBubble = {
  kind: 'fun',
  text: say('Saturn would float in a bathtub, if you had one big enough. Shall I run the water?'),
  face: 'wink',
  buttons: ['Nope', 'Hmm', 'Yes!'].map(say),
  why: say('You told me that you like space and astronomy.'),
};
/**
 * Made from the buttons of the card, so there are as many actions as labels, in the same order.
 */
const REACTIONS: readonly Action[] = CARD.buttons.map((label) => ({ label, onClick() {} }));

const REFLECTION = 'Yesterday you opened the essay three times before it opened up to you. That was a good Tuesday.';

export function Moments() {
  // Part of the keys of both animations and the climb. Going from 0 to 1 turns "success 0" into
  // "success 1", so React throws the old one away and mounts a new one that plays from the start.
  const [round, setRound] = useState(0);
  const [touring, setTouring] = useState(false);
  // The handlers reach the store through getState and setState, so this component does not
  // subscribe to it and does not render again when it changes. Each setState passes just the
  // fields it changes. The two ceremony buttons set tourSeen in the same step as the ceremony.
  return (
    <Part
      title="Moments"
      about="An animation plays once and rests on its last picture. A tour lights one thing at a time. What is celebrated has a sky, and so has the look back."
    >
      <div className="cols" style={{ gridTemplateColumns: '1fr 1fr auto', placeItems: 'center' }}>
        <SuccessLottie key={`success ${round}`} size={132} />
        <ErrorLottie key={`error ${round}`} size={132} />
        <Button size="sm" onClick={() => setRound(round + 1)} data-kit="again">
          Again
        </Button>
      </div>
      <StreakClimbStage key={`climb ${round}`} play streak={28} caption lift />
      <PanelCard placement="bottom" emoji="hydrate" message={say('Time for a sip of water?')} actions={ANSWERS} />
      <PanelCard placement="bottom" message={CARD.text} actions={REACTIONS} written={CARD} />
      <div className="line" data-kit="lines">
        <Button size="sm" onClick={() => setTouring(true)}>
          Tour
        </Button>
        <Button size="sm" onClick={() => useTovrin.getState().showServerUnreachable('server')}>
          Service gone
        </Button>
        <Button size="sm" onClick={() => useTovrin.setState({ reflection: say(REFLECTION) })}>
          Look back
        </Button>
        <Button size="sm" onClick={() => useTovrin.setState({ timeOffWelcome: { restedDays: 3 } })}>
          Back from a leave
        </Button>
        <Button size="sm" onClick={() => useTovrin.setState({ tourSeen: true, tierCeremony: 4 })}>
          New tier
        </Button>
        <Button size="sm" onClick={() => useTovrin.setState({ tourSeen: true, levelCeremony: 24 })}>
          New level
        </Button>
      </div>
      {touring && <SpotlightTour steps={TOUR} onDone={() => setTouring(false)} scrolls />}
      <ServerUnreachableDrawer />
      <ReflectionCard />
      <TimeOffWelcome />
      <TierUpCeremony />
      <LevelUpCeremony />
    </Part>
  );
}
