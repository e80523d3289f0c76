/*
 * Draws one slide: elements whose condition does not fit the viewer are dropped, and `Element`
 * turns each of the rest into a text, image, figure, pet or button. `Placed` then sets it at its
 * point of the slide and wraps it in motion if it has an `anim`. Positions and widths are shares
 * of one, written out as percentages or as `--w`, so they hold for a slide of whatever size. What
 * a button does comes from outside through `actionOf`.
 */
import type { CSSProperties, ReactNode } from 'react';
import type { CatalogKey, Translate } from '../../../../i18n/translate';
import type { SceneMotion } from '../../../../shared/media/scenes';
import { storyWhenHolds, viewerOf } from '../../../../shared/stories/destinations';
import type { ElementOf, StoryAction, StoryAnim, StoryCopy } from '../../../../shared/stories/document';
import type { Slide, SlideElement } from '../../../../shared/stories/slides';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Blob } from '../pet/Blob';
import { elementMotion } from '../scenes/elementMotion';
import { StoryFigure } from './figures/StoryFigure';

interface StorySlideViewProps {
  slide: Slide;
  /** False while the story is paused. */
  active: boolean;
  /** The effect of a button. Undefined where it has none: then it does not show. */
  actionOf: (action: StoryAction) => (() => void) | undefined;
}

/** The texts and pictures of a slide, each at its place. Presses go through them, but for those on buttons. */
export function StorySlideView({ slide, active, actionOf }: StorySlideViewProps) {
  const signedIn = useTovrin((state) => state.account?.signedIn);
  const viewer = viewerOf({ signedIn });
  return slide.elements.map((element) => {
    // Checked at each render against the store's `signedIn`, so an element comes or goes when the
    // user signs in or out while the slide is up.
    if (!storyWhenHolds(element.when, viewer)) return null;
    return <Element key={element.id} element={element} active={active} actionOf={actionOf} />;
  });
}

function Element({ element, active, actionOf }: { element: SlideElement } & Omit<StorySlideViewProps, 'slide'>) {
  const t = useT();
  switch (element.type) {
    case 'text': {
      const { variant = 'body', at } = element;
      const Tag = variant === 'title' ? 'h2' : 'p';
      // Text anchored by its left or right edge is aligned to that edge too. Top, bottom, center
      // and no anchor at all give centered text.
      const side = at.anchor === 'left' || at.anchor === 'right' ? at.anchor : 'center';
      return (
        <Placed element={element} w={element.w ?? TEXT_W[variant]}>
          <Tag className={`story-text is-${variant}`} style={{ textAlign: side }}>
            {say(t, element.copy)}
          </Tag>
        </Placed>
      );
    }
    case 'image':
      return (
        <Placed element={element} w={element.w ?? 0.4}>
          <img className={`story-image is-${element.frame ?? 'none'}`} src={element.src} alt="" draggable={false} />
        </Placed>
      );
    case 'figure':
      // The `anim` is overwritten with undefined, so `Placed` puts no motion wrapper around a
      // figure even if the story gives it one. `active` goes on to the figure, so that it can
      // stand still with the story.
      return (
        <Placed element={{ ...element, anim: undefined }} w={element.w ?? 0.78}>
          <StoryFigure kind={element.kind} active={active} />
        </Placed>
      );
    case 'pet': {
      const { mood = 'idle', expression, gaze, size = 168 } = element;
      // Only `fill` needs a width from the place, the whole of it. A size in numbers leaves `w`
      // undefined, and the place gets no `is-wide`.
      return (
        <Placed element={element} w={size === 'fill' ? 1 : undefined}>
          <Blob mood={mood} expression={expression} gaze={gaze} size={size} />
        </Placed>
      );
    }
    case 'button': {
      const act = actionOf(element.action);
      // Without an effect `act` is undefined, which React draws as nothing, so no empty place is
      // left behind.
      return (
        act && (
          <Placed element={element}>
            <StoryButton element={element} act={act} label={say(t, element.copy)} />
          </Placed>
        )
      );
    }
  }
}

const TEXT_W = { title: 0.86, body: 0.82, quote: 0.78, caption: 0.7 };

/** A text that is no key is its own. */
const say = (t: Translate, copy: StoryCopy): string =>
  'k' in copy ? t(copy.k as CatalogKey & 'common.close') : copy.text;

const StoryButton = ({ element, act, label }: { element: ElementOf<'button'>; act: () => void; label: string }) => (
  <button type="button" className={`story-button is-${element.variant ?? 'primary'}`} onClick={act}>
    {label}
  </button>
);

/** The point of an element that lies on its place, as shares of its own box. */
const FACE = { center: [0.5, 0.5], top: [0.5, 0], bottom: [0.5, 1], left: [0, 0.5], right: [1, 0.5] } as const;

interface PlacedProps {
  element: SlideElement;
  w?: number;
  children: ReactNode;
}

function Placed({ element: { id, at, anim }, w, children }: PlacedProps) {
  const { x, y, anchor = 'center' } = at;
  const [left, top] = FACE[anchor];
  // `left` and `top` set the point on the slide; `translate` counts in the element's own size and
  // pulls its anchor onto that point. With x 0.5, y 0.2 and anchor `top` this is left 50%, top 20%
  // and a shift of -50% 0%: centered across, hanging down from the point.
  const place: CSSProperties = {
    left: `${x * 100}%`,
    top: `${y * 100}%`,
    translate: `${-left * 100}% ${-top * 100}%`,
    ...(w !== undefined && { '--w': w }),
  };
  // Without an `anim` this stays undefined and the children are drawn bare. Below, the anchor as
  // transform origin and the story's own delay and duration come after `motion.style`, so that
  // they win over it; a negative duration becomes 0.
  const motion = anim && elementMotion(layersOf(anim), { x, y, id });
  return (
    <div className={`story-part ${w === undefined ? '' : 'is-wide'}`} style={place}>
      {motion?.keyframes.map(({ name, rule }) => (
        <style key={name}>{rule}</style>
      ))}
      {motion ? (
        <div
          className="bg-motion"
          style={{
            ...motion.style,
            transformOrigin: `${left * 100}% ${top * 100}%`,
            ...(anim.delay !== undefined && { animationDelay: `${anim.delay}ms` }),
            ...(anim.ms !== undefined && { animationDuration: `${Math.max(0, anim.ms)}ms` }),
          }}
        >
          {children}
        </div>
      ) : (
        children
      )}
    </div>
  );
}

/** One set of parameters is for all of them. */
const layersOf = ({ preset, params = {} }: StoryAnim): SceneMotion[] =>
  [preset].flat().map((name, at) => ({ preset: name, params: Array.isArray(params) ? (params[at] ?? {}) : params }));
