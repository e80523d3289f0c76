import { type CSSProperties, type ReactNode, useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { ConfettiLottie } from '../kit/Lottie';
import { Sheet } from '../kit/Sheet';
import { drawStars } from '../panel/stars';

interface CelebrationProps {
  open: boolean;
  onClose: () => void;
  /** The earned thing. It rises from behind the horizon. */
  risen: ReactNode;
  /** The height of the sky that it needs, in pixels. */
  sky: number;
  /** The kind of news, in a few letters above the title. Its colours come as `badge-hue` wants them. */
  kind: string;
  hue: CSSProperties;
  title: string;
  /** Between the title and what it means. */
  children?: ReactNode;
  about?: string;
  /** Paper falls, once for each key. */
  confetti?: string;
  buttons: ReactNode;
  /** The buttons stand in the middle. */
  centred?: boolean;
}

/** The sheet of everything that is celebrated, with a sky of its own. The pet is happy with the user. */
export function Celebration(props: CelebrationProps) {
  const { open, onClose, risen, sky, kind, hue, title, children, about, confetti, buttons, centred } = props;
  useEffect(() => {
    if (open) useTovrin.getState().celebrate();
  }, [open]);
  return (
    <>
      <Sheet open={open} label={title} onClose={onClose} picture={<Dawn height={sky}>{risen}</Dawn>}>
        <div className="celebration badge-hue" style={hue} data-celebration={confetti}>
          <p className="celebration-kind">{kind}</p>
          <h2>{title}</h2>
          {children}
          {about && <p className="celebration-about">{about}</p>}
        </div>
        <footer className={centred ? 'is-centred' : ''}>{buttons}</footer>
      </Sheet>
      {open && confetti && <ConfettiLottie key={confetti} />}
    </>
  );
}

const { stars, lines } = drawStars();

const Dawn = ({ height, children }: { height: number; children: ReactNode }) => (
  <div className="dusk dawn" style={{ height }}>
    <svg viewBox="0 0 1000 620" preserveAspectRatio="xMidYMid slice" aria-hidden="true">
      <path className="dawn-lines" d={lines.join('')} />
      <path className="dawn-stars" d={stars} />
    </svg>
    <div className="risen">{children}</div>
  </div>
);
