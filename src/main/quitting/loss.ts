import type { Unsaved } from '../storage/unsaved';
import type { QuestionParts } from './question';

export interface LossParts extends Omit<QuestionParts, 'logs'> {
  unsaved: Pick<Unsaved, 'wouldLose'>;
}

const AGAIN = 0;

/**
 * Asks before the program ends with changes that the disk refuses, as they would be gone. True when the question is out;
 * `agreed` then runs when the user ends the program all the same, or when all could be saved after all.
 */
export function createLossQuestion({ shell, windows, main, hangWatch, unsaved, mt }: LossParts) {
  let isOut = false;
  /** A close that was agreed to is followed by a quit. */
  let isAccepted = false;

  async function ask(agreed: () => void): Promise<void> {
    isOut = true;
    main.bringForward();
    hangWatch.hold(true);
    const answer = await shell.dialogs
      .ask(
        {
          kind: 'warning',
          title: mt('unsaved.title'),
          message: mt('unsaved.title'),
          detail: mt('unsaved.body'),
          buttons: [mt('recovery.tryAgain'), mt('quit.quit')],
          default: AGAIN,
          cancel: AGAIN,
        },
        windows.get('main'),
      )
      .catch(() => AGAIN)
      .finally(() => hangWatch.hold(false));
    isOut = false;
    isAccepted = answer !== AGAIN;
    if (isAccepted || !unsaved.wouldLose()) agreed();
  }

  return (agreed: () => void): boolean => {
    if (isOut) return true;
    if (!unsaved.wouldLose()) isAccepted = false;
    else if (!isAccepted) void ask(agreed);
    return isOut;
  };
}
