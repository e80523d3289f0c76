import { useState } from 'react';
import { useTovrin } from '../../store/index';
import { ALL_STEPS, planBackTarget, type WelcomeStep, withPlanPages } from './steps';

/** Where the user is in the welcome, and how they go on. `hadTopics`: their interests are known already. */
export function useWay(hadTopics: boolean) {
  const [{ step, dir, chatbotOpen }, turn] = useState({ step: 'welcome' as WelcomeStep, dir: 0, chatbotOpen: false });
  const knowsTopics = useTovrin(({ account }) => account?.onboarded === true) && hadTopics;
  // The step that is shown stays, whatever becomes known meanwhile.
  const base = ALL_STEPS.filter((one) => one !== 'topics' || !knowsTopics || step === 'topics');
  const steps = withPlanPages(base, chatbotOpen);
  const at = steps.indexOf(step);
  const goTo = (index: number, open = chatbotOpen) => {
    const to = Math.max(0, Math.min(index, steps.length - 1));
    turn({ step: steps[to] as WelcomeStep, dir: Math.sign(to - at), chatbotOpen: open });
  };
  return {
    step,
    steps,
    at,
    /** Of the last move: 1 onward, -1 back, 0 for none. */
    dir,
    goTo,
    back() {
      const { open, idx } = planBackTarget(chatbotOpen, step, at);
      goTo(idx, open);
    },
    openChatbot: () => turn({ step: 'planCopy', dir: 1, chatbotOpen: true }),
  };
}
