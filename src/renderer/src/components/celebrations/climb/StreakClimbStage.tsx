import { type CSSProperties, useEffect, useId, useLayoutEffect, useRef, useState } from 'react';
import type { Translate } from '../../../../../i18n/translate';
import { usePageMark } from '../../../pageMarks';
import { useTovrin } from '../../../store/index';
import { useT } from '../../../useT';
import { reducedMotion } from '../../kit/motion';
import { Blob } from '../../pet/Blob';
import { climbTimeline, END_POSE, FACE_AT, REST_AT, START_POSE, type Target } from './timeline';

/** The width in which the scene is drawn, and the widest that it is shown. */
const STAGE_W = 600;
const STAGE_MAX_PX = 520;
const FADE_MS = 250;

export const captionFor = (t: Translate, streak: number): string =>
  streak === 1 ? t('streakClimb.captionFirst') : t('streakClimb.caption', { n: streak });

interface StreakClimbStageProps {
  /** Plays once. From then on it holds the scene, or lets it go on. */
  play: boolean;
  streak?: number;
  /** Says below it how long the streak is. */
  caption?: boolean;
  /** The user's own pet is happy too. */
  cheer?: boolean;
  /** Raised above what it lies on. */
  lift?: boolean;
}

/** The pet climbs onto a new pebble: the streak is a day longer. */
export function StreakClimbStage({ play, streak = 2, caption = false, cheer = false, lift }: StreakClimbStageProps) {
  const t = useT();
  const id = useId();
  const box = useRef<HTMLDivElement>(null);
  const scale = useScale(box);
  const [still] = useState(reducedMotion);
  const { laughs, rests } = useClimb(box, { play, still, cheer });
  const pose = (target: Target) => ({ 'data-part': target, style: (still ? END_POSE : START_POSE)[target] });
  const [cream, pink, glow] = [`${id}cream`, `${id}pink`, `${id}glow`];
  return (
    <div ref={box} className="climb">
      <div className={`climb-stage ${lift ? 'is-raised' : ''}`} role="img" aria-label={t('streakClimb.a11y')}>
        <div style={{ transform: `scale(${scale})`, '--fit': 1 } as CSSProperties}>
          <svg width="600" height="340" viewBox="0 0 600 340" aria-hidden="true">
            <defs>
              <Shade id={cream} from="#fbf0df" to="#e9d2b8" />
              <Shade id={pink} from="#f6b7c6" to="#e58aa3" />
              <radialGradient id={glow}>
                <stop stopColor="#f0c25a" stopOpacity="0.6" />
                <stop offset="1" stopColor="#f0c25a" stopOpacity="0" />
              </radialGradient>
            </defs>
            <rect y="292" width="600" height="48" fill="#1a1a3e" />
            <ellipse cx="370" cy="294" rx="150" ry="9" fill="#23234f" />
            <ellipse cx="370" cy="276" rx="62" ry="20" fill={`url(#${cream})`} />
            <ellipse cx="358" cy="268" rx="26" ry="6" fill="#fff" opacity="0.35" />
            <ellipse cx="370" cy="244" rx="52" ry="18" fill={`url(#${pink})`} />
            <ellipse cx="360" cy="237" rx="22" ry="5" fill="#fff" opacity="0.35" />
            <g {...pose('peb3')}>
              <ellipse cx="370" cy="216" rx="44" ry="16" fill={`url(#${cream})`} />
              <ellipse cx="362" cy="210" rx="18" ry="4.5" fill="#fff" opacity="0.35" />
            </g>
            <g {...pose('dust')} fill="#d9d8f2">
              <circle cx="316" cy="226" r="6" opacity="0.6" />
              <circle cx="424" cy="226" r="6" opacity="0.6" />
              <circle cx="304" cy="220" r="4" opacity="0.5" />
              <circle cx="436" cy="220" r="4" opacity="0.5" />
            </g>
            <g {...pose('star')}>
              <circle cx="370" cy="64" r="36" fill={`url(#${glow})`} />
              <path
                d="M370 45L375.6 57.4 389 58.8 379 67.8 381.8 81 370 74.3 358.2 81 361 67.8 351 58.8 364.4 57.4z"
                fill="#f0c25a"
                stroke="#f0c25a"
                strokeWidth="3"
                strokeLinejoin="round"
              />
              <path d="M340 38Q341 44 346 45Q341 46 340 52Q339 46 334 45Q339 44 340 38z" fill="#ffe9a8" />
              <path d="M403 50Q404 55 408 56Q404 57 403 62Q402 57 398 56Q402 55 403 50z" fill="#ffe9a8" />
            </g>
            <ellipse rx="34" ry="6" {...pose('shadow')} />
          </svg>
          <div className="climber" {...pose('pos')}>
            <div {...pose('lean')}>
              <div {...pose('squash')}>
                <Blob mood="idle" size={120} still={!rests} expression={laughs ? 'laugh' : undefined} />
              </div>
            </div>
          </div>
        </div>
      </div>
      {caption && (
        <p {...pose('caption')} aria-live="polite">
          {captionFor(t, streak)}
        </p>
      )}
    </div>
  );
}

const Shade = ({ id, from, to }: { id: string; from: string; to: string }) => (
  <linearGradient id={id} x2="0" y2="1">
    <stop stopColor={from} />
    <stop offset="1" stopColor={to} />
  </linearGradient>
);

/** The scene is laid out once, and only scaled to the width that there is. */
function useScale(box: React.RefObject<HTMLDivElement | null>): number {
  const [scale, setScale] = useState(STAGE_MAX_PX / STAGE_W);
  useLayoutEffect(() => {
    const { current: stage } = box;
    if (!stage) return;
    const measure = () => stage.clientWidth > 0 && setScale(stage.clientWidth / STAGE_W);
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(stage);
    return () => observer.disconnect();
  }, [box]);
  return scale;
}

interface Playing {
  play: boolean;
  still: boolean;
  cheer: boolean;
}

/** Plays the timeline on what is marked as its parts, and holds it where nobody sees it: no style reaches it. */
function useClimb(box: React.RefObject<HTMLDivElement | null>, { play, still, cheer }: Playing) {
  const [laughs, setLaughs] = useState(still);
  const [rests, setRests] = useState(still);
  const [begun, setBegun] = useState(false);
  if (play && !begun) setBegun(true);
  const moves = useRef<Animation[]>([]);
  const happy = useRef(cheer);
  happy.current = cheer;

  useEffect(() => {
    const { current: stage } = box;
    if (!begun || !stage) return;
    const celebrate = () => happy.current && useTovrin.getState().celebrate();
    if (still) {
      const fade = stage.animate([{ opacity: 0 }, { opacity: 1 }], { duration: FADE_MS, easing: 'ease-out' });
      celebrate();
      return () => fade.cancel();
    }
    moves.current = climbTimeline().flatMap(({ target, frames, options }) => {
      const part = stage.querySelector(`[data-part="${target}"]`);
      return part ? [part.animate(frames, options)] : [];
    });
    const laugh = setTimeout(() => {
      setLaughs(true);
      celebrate();
    }, FACE_AT);
    const rest = setTimeout(() => setRests(true), REST_AT);
    return () => {
      clearTimeout(laugh);
      clearTimeout(rest);
      for (const move of moves.current) move.cancel();
      moves.current = [];
    };
  }, [box, begun, still]);

  const unseen = usePageMark('data-unseen');
  const alone = usePageMark('data-alone');
  const runs = play && !unseen && !(alone && rests);
  useEffect(() => {
    for (const move of moves.current) {
      if (!runs && move.playState === 'running') move.pause();
      if (runs && move.playState === 'paused') move.play();
    }
  }, [runs]);
  return { laughs, rests };
}
