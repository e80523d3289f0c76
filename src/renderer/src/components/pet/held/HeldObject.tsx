import './held.css';
import { useEffect, useRef } from 'react';
import { drawAsFilm } from './film';
import { emitters, type HeldObjectMotion, hasShadow } from './motion';

interface HeldObjectProps {
  /** The address of its picture. */
  src: string;
  /** Without one it rocks gently. */
  motion: HeldObjectMotion | null;
  /** It has its full size: steam, drops and sparks may come out of it. */
  landed: boolean;
  /** It shrinks away. */
  leaving: boolean;
}

/** A thing in the pet's hand. The style sheet of its motion moves it, on an element around the pet. */
export function HeldObject({ src, motion, landed, leaving }: HeldObjectProps) {
  const held = useRef<HTMLSpanElement>(null);
  const emits = landed && !leaving;
  // biome-ignore lint/correctness/useExhaustiveDependencies: with the particles come further animations.
  useEffect(() => {
    if (held.current) drawAsFilm(held.current);
  }, [motion, emits]);
  return (
    <>
      <span ref={held} className={`idle-held ${leaving ? 'is-leaving' : ''}`} aria-hidden="true">
        <span className={`idle-held-motion ${motion ? '' : 'idle-held-rock'}`}>
          {motion && hasShadow(motion) && (
            <span className="idle-held-shadow">
              <img className="idle-held-img" src={src} alt="" draggable={false} />
            </span>
          )}
          <img className="idle-held-img" src={src} alt="" draggable={false} />
          {motion &&
            // There from the start, so that what undoes the turning of the thing begins together with it.
            emitters(motion).map(({ effect, left, top, counter, type, particles }) => (
              <span key={effect} className="idle-fxa" style={{ left, top }}>
                <span className={counter ? 'idle-ctr' : undefined}>
                  {emits &&
                    particles.map(({ className, style }, p) => (
                      // biome-ignore lint/suspicious/noArrayIndexKey: a particle is nothing but its number.
                      <span key={p} className={className} style={style}>
                        {type === 'note' && '♪'}
                      </span>
                    ))}
                </span>
              </span>
            ))}
        </span>
        {motion && <span className="idle-hand" style={{ left: `${motion.hand[0]}%`, top: `${motion.hand[1]}%` }} />}
      </span>
      {!leaving && <span className="idle-spark" aria-hidden="true" />}
    </>
  );
}
