import type { AnimationItem } from 'lottie-web';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import type { Animation } from '../../assets/animations/shapes';
import { usePageMark } from '../../pageMarks';
import { reducedMotion } from './motion';

interface LottieProps {
  /** Height and width, in pixels. */
  size?: number;
  /** Called once, also when nothing could be played. */
  onComplete?: () => void;
}

interface PlayerProps extends LottieProps {
  load: () => Promise<Animation>;
  /** Fills what it lies in, and is cut off at its sides rather than leave some of that empty. */
  covers?: boolean;
}

/** Longer than any of them plays. In a window that nobody sees, none moves. */
const PATIENCE_MS = 4000;
/** The paper takes longer. */
const PAPER_MS = 8000;

/** Plays an animation once and rests on its last frame. The player comes with the first one. */
function Lottie({ load, size = 128, covers = false, onComplete }: PlayerProps) {
  const box = useRef<HTMLDivElement>(null);
  const complete = useEffectEvent(() => onComplete?.());
  useEffect(() => {
    const still = reducedMotion();
    let player: AnimationItem | undefined;
    let over = false;
    const finish = () => {
      if (!over) complete();
      over = true;
    };
    const patience = setTimeout(finish, covers ? PAPER_MS : PATIENCE_MS);

    async function play() {
      const [{ default: lottie }, animationData] = await Promise.all([
        import('lottie-web/build/player/lottie_light'),
        load(),
      ]);
      if (!box.current) return;
      const film = lottie.loadAnimation({
        ...{ container: box.current, animationData, loop: false, autoplay: !still },
        rendererSettings: { preserveAspectRatio: covers ? 'xMidYMid slice' : 'xMidYMid meet' },
      });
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
  }, [load, covers]);
  return <div ref={box} style={covers ? undefined : { width: size, height: size }} aria-hidden />;
}

const success = async () => (await import('../../assets/animations/success')).success;
const confetti = async () => (await import('../../assets/confetti.baked.json')).default as unknown as Animation;
const unplugged = async () => (await import('../../assets/animations/unplugged')).unplugged;

/** A tick: it was counted. */
export const SuccessLottie = (props: LottieProps) => <Lottie load={success} {...props} />;

/** Something did not get through. */
export const ErrorLottie = (props: LottieProps) => <Lottie load={unplugged} {...props} />;

/** Paper falls over the whole window, once, and nobody has to reach through it. */
export function ConfettiLottie() {
  const [falls, setFalls] = useState(() => !reducedMotion());
  // No style reaches what the player draws.
  const unseen = usePageMark('data-unseen');
  if (unseen && falls) setFalls(false);
  return (
    falls &&
    createPortal(
      <div className="confetti">
        <Lottie load={confetti} covers onComplete={() => setFalls(false)} />
      </div>,
      document.body,
    )
  );
}
