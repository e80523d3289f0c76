import { firstFrame } from '../../start/firstFrame';
import { pageMode } from '../../start/mode';
import { takeBubble, takePage } from '../handover';
import { useTovrin } from '../index';
import { isRestingToday } from '../timeOff';
import { endAll, quietly, type Source } from './source';

/** After an answer the next card is fetched; until then the bubble has gone. */
const AFTER_ANSWER_MS = 500;

const cards = async () => (await import('../speech/cards')).turnCards();

/** Lets the pet speak by itself. Call now and then, after the reminders: they come first. */
export async function speak(): Promise<void> {
  await cards().catch(() => undefined);
  (await import('../speech/words')).greetRestDay();
}

/** The pet's messages, and its welcome of the user. All of it is loaded once the page is there. */
export const followSpeech: Source = () => {
  const { getState, setState, subscribe } = useTovrin;

  /** Whose documents are here: their user may have been away. */
  async function receive(isStart: boolean): Promise<void> {
    await firstFrame();
    const { offerToFile, welcomeBack, lookBack } = await import('../speech/returns');
    if (!getState().timeOff) await getState().loadTimeOff();
    offerToFile();
    welcomeBack();
    quietly(import('../speech/story').then(({ offerStory }) => offerStory()));
    if (isStart) await lookBack();
  }

  getState().holdCards();
  const isPanel = pageMode() === 'panel';
  let next: ReturnType<typeof setTimeout> | undefined;
  return endAll(
    () => clearTimeout(next),
    window.api.timer.onFocusComplete(() => quietly(import('../speech/words').then(({ encourage }) => encourage()))),
    subscribe((state, before) => {
      if (state.hydrated && !before.hydrated) {
        // For a guest; an account's card comes with its documents.
        quietly(state.rehydratePendingFun());
        const pageRequest = takePage();
        setState({ ...takeBubble(), ...(pageRequest && { pageRequest }) });
      }
      const { hydrated, arrivals, isJoined, timeOff, funTurn, aiBubble } = state;
      // The user works all the same.
      if (aiBubble?.greeting && !isRestingToday(state)) state.dismissAiBubble();
      // Without the service they come in part first.
      const isNews = arrivals !== before.arrivals || !before.hydrated || (isJoined && !before.isJoined);
      if (isPanel && hydrated && arrivals > 0 && isNews) {
        quietly(receive(arrivals === 1));
      }
      if (isPanel && timeOff && before.timeOff && timeOff.today !== before.timeOff.today) {
        quietly(import('../speech/returns').then(({ welcomeBack }) => welcomeBack()));
      }
      if (before.funTurn.awaiting && !funTurn.awaiting) {
        clearTimeout(next);
        next = setTimeout(() => quietly(cards()), AFTER_ANSWER_MS);
      }
    }),
  );
};
