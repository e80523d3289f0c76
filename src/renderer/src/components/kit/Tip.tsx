import {
  type FocusEvent,
  type PointerEvent,
  type ReactNode,
  useEffect,
  useId,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { createPortal } from 'react-dom';
import { isClipped, keepInside, popTip, pushTip, subscribeTips, topTip } from './tooltip';

const REST_MS = 450;
/** After one tooltip the next needs no rest: a user who reads along a row of buttons is not kept waiting. */
const AGAIN_MS = 300;
let hiddenAt = Number.NEGATIVE_INFINITY;

interface Place {
  x: number;
  top: number;
  bottom: number;
}

/**
 * The tooltip of one element: `bind` goes onto it, `card` beside it. It shows when the pointer rests there or the
 * keyboard has arrived, and goes with the next press or scroll. A text that the element shows anyway is only said when
 * it is cut off there.
 */
export function useTip(text: string | undefined) {
  const [place, setPlace] = useState<Place | null>(null);
  const end = useRef(() => {});
  useEffect(() => () => end.current(), []);

  const begin = (host: Element, pointerX?: number) => {
    end.current();
    if (!text) return;
    let x = pointerX;
    let shown = false;
    const show = () => {
      if (host.textContent?.trim() === text && ![host, ...host.querySelectorAll('*')].some(isClipped)) return;
      const box = host.getBoundingClientRect();
      // Over a wide element its middle may be far from the pointer.
      const middle = x === undefined || box.width < 160 ? (box.left + box.right) / 2 : x;
      setPlace({ x: middle, top: box.top, bottom: box.bottom });
      shown = true;
    };
    const timer = setTimeout(show, performance.now() - hiddenAt < AGAIN_MS ? 0 : REST_MS);
    const listening = new AbortController();
    const options = { capture: true, signal: listening.signal };
    end.current = () => {
      end.current = () => {};
      clearTimeout(timer);
      listening.abort();
      if (shown) hiddenAt = performance.now();
      setPlace(null);
    };
    const leave = () => end.current();
    host.addEventListener('pointerleave', leave, { signal: listening.signal });
    for (const type of ['pointerdown', 'keydown', 'scroll', 'blur']) window.addEventListener(type, leave, options);
    const follow = ({ clientX }: globalThis.PointerEvent) => {
      x = clientX;
    };
    if (x !== undefined) window.addEventListener('pointermove', follow, options);
  };

  return {
    bind: {
      onPointerEnter: ({ currentTarget, clientX, pointerType }: PointerEvent) => {
        if (pointerType !== 'touch') begin(currentTarget, clientX);
      },
      onFocus: ({ currentTarget, target }: FocusEvent) => {
        if (target.matches(':focus-visible')) begin(currentTarget);
      },
    },
    card: place && text ? <Card text={text} place={place} /> : null,
  };
}

function Card({ text, place }: { text: string; place: Place }) {
  const id = useId();
  const card = useRef<HTMLDivElement>(null);
  useEffect(() => {
    pushTip(id);
    return () => popTip(id);
  }, [id]);
  useLayoutEffect(() => {
    if (card.current) keepInside(card.current);
  });
  const newest = useSyncExternalStore(subscribeTips, topTip);
  const below = place.top < 96;
  return createPortal(
    <div
      ref={card}
      // Menus have tooltips too.
      className="tip pointer-events-none fixed z-[calc(var(--z-anchored)+1)]"
      role="tooltip"
      hidden={newest !== undefined && newest !== id}
      style={{
        left: place.x,
        top: below ? place.bottom + 6 : place.top - 6,
        transform: `translate(-50%, ${below ? '0' : '-100%'})`,
      }}
    >
      {text}
    </div>,
    document.body,
  );
}

interface TipProps {
  text?: string;
  /** Lays the wrapper out in place of what it wraps. */
  className?: string;
  children: ReactNode;
}

/** Shows its text over the element that it wraps. Buttons of the kit have a tooltip of their own. */
export function Tip({ text, className = '', children }: TipProps) {
  const { bind, card } = useTip(text);
  return (
    <>
      <span className={`tip-host ${className}`} {...bind}>
        {children}
      </span>
      {card}
    </>
  );
}
