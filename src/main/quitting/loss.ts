import type { Language } from '../language';
import type { Unsaved } from '../storage/unsaved';
import type { Windows } from '../windows/register';
import { type BoxParts, warn } from './box';

export interface LossParts extends BoxParts {
  windows: Pick<Windows, 'get'>;
  unsaved: Pick<Unsaved, 'wouldLose'>;
  mt: Language['mt'];
}

const AGAIN = 0;

/**
 * Asks before the program ends with changes that the disk refuses, as they would be gone. True when the question is out;
 * `agreed` then runs when the user ends the program all the same, or when all could be saved after all.
 */
export function createLossQuestion(parts: LossParts) {
  const { windows, unsaved, mt } = parts;
  let isOut = false;

  async function ask(agreed: () => void): Promise<void> {
    isOut = true;
    const buttons = [mt('recovery.tryAgain'), mt('quit.quit')];
    const warning = { title: mt('unsaved.title'), detail: mt('unsaved.body'), buttons, safe: AGAIN };
    const answer = await warn(parts, warning, windows.get('main'));
    isOut = false;
    if (answer !== AGAIN || !unsaved.wouldLose()) agreed();
  }

  return (agreed: () => void): boolean => {
    if (!isOut && unsaved.wouldLose()) void ask(agreed);
    return isOut;
  };
}
