import type { AnimationItem } from 'lottie-web';
import { useEffect, useRef } from 'react';
import type { Animation } from '../../assets/animations/shapes';
import { reducedMotion } from './motion';

interface LottieProps {
  /** Height and width, in pixels. */
  size?: number;
  /** Called once, also when nothing could be played. */
  onComplete?: () => void;
}

interface PlayerProps extends LottieProps {
  load: () => Promise<Animation>;
}

/** Longer than any of them plays. In a window that nobody sees, none moves. */
const PATIENCE_MS = 4000;

/** Plays an animation once and rests on its last frame. The player comes with the first one. */
function Lottie({ load, size = 128, onComplete }: PlayerProps) {
  const box = useRef<HTMLDivElement>(null);
  const latest = useRef(onComplete);
  latest.current = onComplete;
  useEffect(() => {
    const still = reducedMotion();
    let player: AnimationItem | undefined;
    let over = false;
    const finish = () => {
      if (!over) latest.current?.();
      over = true;
    };
    const patience = setTimeout(finish, PATIENCE_MS);

    async function play() {
      const [{ default: lottie }, animationData] = await Promise.all([
        import('lottie-web/build/player/lottie_light'),
        load(),
      ]);
      if (!box.current) return;
      const film = lottie.loadAnimation({ container: box.current, animationData, loop: false, autoplay: !still });
      player = film;
      film.addEventListener('complete', finish);
      film.addEventListener('DOMLoaded', () => {
        if (!still) return;
        film.goToAndStop(film.totalFrames - 1, true);
        finish();
      });
    }
    play().catch(finish);
    return () => {
      over = true;
      clearTimeout(patience);
      player?.destroy();
    };
  }, [load]);
  return <div ref={box} style={{ width: size, height: size }} aria-hidden />;
}

const success = async () => (await import('../../assets/animations/success')).success;
const unplugged = async () => (await import('../../assets/animations/unplugged')).unplugged;

/** A tick: it was counted. */
export const SuccessLottie = (props: LottieProps) => <Lottie load={success} {...props} />;

/** Something did not get through. */
export const ErrorLottie = (props: LottieProps) => <Lottie load={unplugged} {...props} />;
