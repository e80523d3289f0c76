/*
 * Types the lines letter by letter and lights up the marked words of each before the next begins.
 * One state object holds the line, the letters typed and the words lit; a timer changes it, and
 * each change sets the next timer until the lines run out. Through two refs the parent lets this
 * happen once and can end it early. Screen readers get a line whole as soon as it appears.
 */
import './intro.css';
import { type CSSProperties, type RefObject, useEffect, useMemo, useRef, useState } from 'react';
import type { CatalogKey } from '../../../../i18n/translate';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { reducedMotion } from '../kit/motion';
import { type LineToken, parseIntroLine, typedPieces } from './introLine';
import { STROKES } from './strokes';

/** In milliseconds. */
const ANIM = {
  start: 260,
  lineIn: 190,
  dotIn: 170,
  perChar: 40,
  /** From the last letter to the first word that lights up … */
  postType: 320,
  /** … from that to the next … */
  highlight: 520,
  /** … and from the last to the next line. */
  lineGap: 720,
};

/**
 * Must equal the number of keys built below: 5 + 1 + 1. In the WHOLE state no line is current, so
 * no timer starts and each line is drawn complete.
 */
const LINES = 7;
const WHOLE = { line: LINES, typed: 0, lit: 0 };

/** How the welcome's own button ends the typing. */
export interface IntroControl {
  done: boolean;
  finish: () => void;
}

interface IntroPointsProps {
  /** It is typed once. */
  playedRef: RefObject<boolean>;
  skipRef: RefObject<IntroControl>;
}

/** The pet says what it is. */
export function IntroPoints({ playedRef, skipRef }: IntroPointsProps) {
  const t = useT();
  const signedIn = useTovrin((state) => state.account?.signedIn === true);
  const lines = useMemo(() => {
    let strokes = 0;
    // The counter runs on through all lines, so the strokes are handed out in turn and begin again
    // after the last.
    const nextStroke = () => STROKES[strokes++ % STROKES.length] as string;
    const sixth: CatalogKey = signedIn ? 'onboard.pointSynced' : 'onboard.pointOffline';
    const first = [1, 2, 3, 4, 5] as const;
    const keys = [...first.map((n) => `onboard.point${n}` as const), sixth, 'onboard.point7' as const];
    return keys.map((key) => parseIntroLine(t(key), nextStroke));
  }, [t, signedIn]);

  // Decided once, at mount: the effect below sets playedRef, and reading it again on a later
  // render would give another answer halfway through the typing.
  const [animates] = useState(() => !playedRef.current && !reducedMotion());
  const [at, setAt] = useState(animates ? { line: 0, typed: 0, lit: 0 } : WHOLE);
  useEffect(() => {
    playedRef.current = true;
  }, [playedRef]);
  // Renewed after each step, so that the parent's button finds out whether there is still
  // something to finish. Writing a ref doesn't render the parent.
  useEffect(() => {
    skipRef.current = { done: at.line >= LINES, finish: () => setAt(WHOLE) };
  }, [skipRef, at]);

  const current = lines[at.line];
  useEffect(() => {
    if (!current) return;
    const next = (ms: number, change: Partial<typeof at>) => setTimeout(() => setAt({ ...at, ...change }), ms);
    let timer: ReturnType<typeof setTimeout>;
    if (at.typed < current.plain.length) {
      const begins = ANIM.dotIn + (at.line === 0 ? ANIM.start : ANIM.lineIn);
      timer = next(at.typed === 0 ? begins : ANIM.perChar, { typed: at.typed + 1 });
    } else if (at.lit < current.markCount) {
      // In a line with two marks the first lights up 320 ms after the last letter, the second 520
      // ms later, and the next line begins 720 ms after that.
      timer = next(at.lit === 0 ? ANIM.postType : ANIM.highlight, { lit: at.lit + 1 });
    } else timer = next(ANIM.lineGap, { line: at.line + 1, typed: 0, lit: 0 });
    // Without this, a timer still pending when finish is called would put back its older state and
    // go on typing.
    return () => clearTimeout(timer);
  }, [at, current]);

  // Where there is little room, the line that is typed stays in sight.
  const list = useRef<HTMLOListElement>(null);
  useEffect(() => {
    if (animates && at.line < LINES) list.current?.lastElementChild?.scrollIntoView({ block: 'nearest' });
  }, [animates, at.line]);

  return (
    <ol ref={list} className={`points ${animates ? 'is-typed' : ''}`}>
      {lines.slice(0, at.line + 1).map(({ plain, tokens, markCount }, nth) => {
        const whole = nth < at.line;
        const lit = whole ? markCount : at.lit;
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines have their places.
          <li key={nth} className={whole ? 'is-whole' : undefined}>
            <span className="sr-only">{plain}</span>
            <span aria-hidden="true">
              {typedPieces(tokens, whole ? plain.length : at.typed).map(({ token, shown, hidden, cursor }, place) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: so have the parts of a line.
                <span key={place} {...markOf(token, lit)}>
                  {shown}
                  {cursor && <i className="caret" />}
                  {hidden && <span className="unsaid">{hidden}</span>}
                </span>
              ))}
            </span>
          </li>
        );
      })}
    </ol>
  );
}

/**
 * For a token without a mark this gives a falsy value, which spreads to no props. With one word
 * lit, only order 0 is below the count.
 */
const markOf = (token: LineToken, lit: number) =>
  token.mark && {
    className: `stressed ${token.order < lit ? 'is-lit' : ''}`,
    style: { '--stroke': token.stroke } as CSSProperties,
  };
