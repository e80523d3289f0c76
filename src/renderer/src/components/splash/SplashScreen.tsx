import { useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import { readLastLook } from '../../store/look';
import { onboardedHere } from '../../store/onboarding';
import { Blob } from '../pet/Blob';

/** It is seen for at least this long, and covers the page no longer than that. */
const LEAST_MS = 650;
const MOST_MS = 4500;
const SLIDE_MS = 560;

/** For those who come back: their pet, until the page behind it is filled. */
export function SplashScreen() {
  const [look] = useState(() => (onboardedHere() ? (readLastLook() ?? {}) : null));
  const [phase, setPhase] = useState<'covering' | 'sliding' | 'gone'>(look ? 'covering' : 'gone');
  const filled = useTovrin((state) => state.hydrated && state.timeOff !== null);
  const covering = phase === 'covering';
  useEffect(() => {
    if (!covering) return;
    const timer = setTimeout(() => setPhase('sliding'), MOST_MS);
    return () => clearTimeout(timer);
  }, [covering]);
  useEffect(() => {
    if (!covering || !filled) return;
    const timer = setTimeout(() => setPhase('sliding'), LEAST_MS);
    return () => clearTimeout(timer);
  }, [covering, filled]);
  useEffect(() => {
    if (phase !== 'sliding') return;
    const timer = setTimeout(() => setPhase('gone'), SLIDE_MS);
    return () => clearTimeout(timer);
  }, [phase]);

  if (!look || phase === 'gone') return null;
  return (
    <div className={`splash ${covering ? '' : 'is-sliding'}`} aria-hidden="true">
      <Blob mood="idle" cosmetics={look} />
    </div>
  );
}
