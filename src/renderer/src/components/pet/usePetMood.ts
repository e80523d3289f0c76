import type { PetMood } from '../../../../shared/pet/look';
import { deriveMood } from '../../../../shared/pet/mood';
import { useTovrin } from '../../store/index';
import { isRestingToday } from '../../store/timeOff';

/** What the user's own pet feels now. */
export const usePetMood = (): PetMood =>
  useTovrin((state) =>
    deriveMood(
      state.timer,
      state.isCelebrating,
      state.progression?.energy,
      state.adaptFaceFocus,
      state.adaptFaceBreak,
      isRestingToday(state),
    ),
  );
