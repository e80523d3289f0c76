/*
 * Draws a world in layers: the background picture, then the elements, placed by shares of the
 * space around them. `SceneStack` checks the user's preference and pairs each element with its
 * picture; `JourneyElement` nests boxes for the place, the carrier's motion and the element's own.
 * Pictures, phase and `active` come from the caller, so nothing is fetched here.
 */
import type { CSSProperties } from 'react';
import { pictureAddress } from '../../../../shared/media/read';
import type { JourneyElementData } from '../../../../shared/media/scenes';
import { useTovrin } from '../../store/index';
import { minimalistAllows } from '../../store/preferences';
import { BackgroundLayer } from './BackgroundLayer';
import { elementMotion } from './elementMotion';
import { blendMode, color, on } from './params';

interface SceneStackProps {
  sceneUrl: string;
  /** The lowest first. */
  elements: readonly JourneyElementData[];
  /** By their ids; those without a picture are left out. */
  elementUrls: Readonly<Record<number, string>>;
  /** Whether anything may move. */
  active: boolean;
  phase?: 'in' | 'out' | 'static';
}

const PHASE = { in: 'comes-in', out: 'goes', static: '' };

/** The world of a tier, and in it what the user has reached. Fills its parent, which has to be positioned. */
export function SceneStack({ sceneUrl, elements, elementUrls, active, phase = 'static' }: SceneStackProps) {
  // Where the preference forbids motion, the elements are left out altogether and the background
  // remains. `active` is milder: it only marks the world as held.
  const moves = useTovrin(minimalistAllows('bgMotion'));
  return (
    <div className={`world ${PHASE[phase]}`} data-held={!active || undefined} aria-hidden="true">
      <div className="world-box">
        <BackgroundLayer imageUrl={sceneUrl} motions={[]} />
        <div className="world-things">
          {moves &&
            elements.map((element) => {
              const url = pictureAddress(elementUrls[element.id]);
              return url && <JourneyElement key={element.id} el={element} url={url} />;
            })}
        </div>
      </div>
    </div>
  );
}

const percent = (share: number) => `${share * 100}%`;

/** One thing in a world. Its face point lies on its place, and is what it turns about. */
function JourneyElement({ el, url }: { el: JourneyElementData; url: string }) {
  const { id, x, y, scale, z, opacity, motion, carrier, facePoint } = el;
  // Tint and blend are read from `motion` alone, even where `motions` supplies the movement.
  const look = motion?.params ?? {};
  const own = elementMotion(el.motions ?? motion, { x, y, id: `${id}` });
  const carried = elementMotion(carrier, { x, y, id: `${id}c` });
  const transformOrigin = `${percent(facePoint.x)} ${percent(facePoint.y)}`;
  // With x at 0.5 and `facePoint.x` at 0.25, `left` is 50% of the parent and `translate` goes back
  // 25% of the thing's own width: the face point lands in the middle.
  const place: CSSProperties = {
    left: percent(x),
    top: percent(y),
    width: percent(scale),
    translate: `${percent(-facePoint.x)} ${percent(-facePoint.y)}`,
    opacity,
    zIndex: z,
    mixBlendMode: blendMode(look, 'blend') as CSSProperties['mixBlendMode'],
  };
  const sprite = { ...own.style, transformOrigin };
  const keyframes = [...own.keyframes, ...carried.keyframes].map(({ rule }) => rule).join('');
  // A tint keeps only the picture's shape, as a mask over plain colour. The `<i>` has no size from
  // a picture, hence the square.
  const drawn = on(look, 'tint') ? (
    <i
      className="bg-motion aspect-square"
      style={{
        ...sprite,
        background: color(look, 'color', '#ffffff'),
        mask: `url("${url}") center / contain no-repeat`,
      }}
    />
  ) : (
    <img className="bg-motion" src={url} alt="" draggable={false} style={sprite} />
  );
  // Carrier and own motion sit on separate elements, so their transforms combine instead of one
  // replacing the other.
  return (
    <div className="world-thing" style={place}>
      {keyframes && <style>{keyframes}</style>}
      {carrier ? (
        <div className="bg-motion" style={{ ...carried.style, transformOrigin }}>
          {drawn}
        </div>
      ) : (
        drawn
      )}
    </div>
  );
}
