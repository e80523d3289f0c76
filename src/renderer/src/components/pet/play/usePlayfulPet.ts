/*
 * Joins the pet's two answers to the pointer, its reactions and its gaze, into one result for
 * drawing. Reactions report accents into state, while the press is tracked separately and pauses
 * the gaze.
 */
import { type RefObject, useEffect, useRef, useState } from 'react';
import { useTovrin } from '../../../store/index';
import { NO_ACCENT, reactToPointer } from './reactions';
import { usePetGaze } from './usePetGaze';

interface PlayfulPetOptions {
  focusing: boolean;
  /** It may be played with. */
  enabled: boolean;
  eyeTracking: boolean;
  tired: boolean;
}

/** The pet answers the pointer, and follows it with its eyes. While it is pressed it looks straight ahead. */
export function usePlayfulPet(pet: RefObject<HTMLElement | null>, options: PlayfulPetOptions) {
  const { focusing, enabled, eyeTracking, tired } = options;
  const [accent, onAccent] = useState(NO_ACCENT);
  const isTired = useRef(tired);
  // Renewed at each render, so a running reaction sees the latest value without `tired` having to
  // restart the effect and cut a gesture off.
  isTired.current = tired;
  // A focus that begins or ends restarts the reactions, whose cleanup eases the pet back to rest
  // first.
  useEffect(() => {
    if (!pet.current || !enabled) return;
    return reactToPointer(pet.current, { calm: focusing, isTired: () => isTired.current, onAccent });
  }, [pet, focusing, enabled]);

  const pressed = usePressed(pet);
  const shape = useTovrin((state) => (state.blobSkin === 'plus' ? 'circle' : 'oval'));
  // A press pauses the eyes only where the pet may be played with.
  const engaged = usePetGaze(pet, { enabled: eyeTracking && !focusing, paused: enabled && pressed, shape });
  return { ...accent, engaged };
}

function usePressed(pet: RefObject<HTMLElement | null>): boolean {
  const [pressed, setPressed] = useState(false);
  useEffect(() => {
    const ended = new AbortController();
    const { signal } = ended;
    pet.current?.addEventListener('pointerdown', () => setPressed(true), { signal });
    // It may be let go elsewhere.
    for (const type of ['pointerup', 'pointercancel'])
      window.addEventListener(type, () => setPressed(false), { signal });
    return () => ended.abort();
  }, [pet]);
  return pressed;
}
