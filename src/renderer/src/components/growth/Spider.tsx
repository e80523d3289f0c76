/*
 * Draws values as closed shapes on axes around a middle, in SVG units that scale with the size.
 * Values are clamped and turned into corners by one polar function, which also places the rings,
 * the labels and the areas that react to the pointer. Two states outside the drawing say which
 * card is open: one for the name behind an icon, one for the values of an axis. The keyboard moves
 * the focus between the axes, and the focus then opens the same value card as the pointer does.
 */
import { type KeyboardEvent, type PointerEvent, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { Icon } from '../kit/Icon';
import type { IconName } from '../kit/icons';
import { TooltipCard } from '../kit/TooltipCard';
import type { Tint } from '../kit/tints';

interface SpiderAxis {
  /**
   * Also serves as the React key of the axis, so no two axes may share one.
   */
  label: string;
  /**
   * Below zero it is drawn in the middle and above the top at the ring, but the card tells it as
   * it is.
   */
  value: number;
  /** Stands at its end in place of the label. */
  icon?: IconName;
  tint?: Tint;
}

interface SpiderProps {
  axes: readonly SpiderAxis[];
  /** Names the whole drawing. */
  label: string;
  /** The side of the square that it is drawn in; how large it shows is up to its box. */
  size?: number;
  /** The value at the outer ring; without it the largest of all. */
  max?: number;
  accent?: string;
  /** A second shape to compare with, axis by axis. */
  overlay?: readonly Pick<SpiderAxis, 'value'>[];
  overlayAccent?: string;
  valueLabel?: (value: number) => string;
}

/**
 * An axis by its index, and a place in window pixels rather than in units of the drawing, because
 * the cards are laid out against the window.
 */
interface Pointed {
  axis: number;
  x: number;
  y: number;
}

const RINGS = [0.25, 0.5, 0.75, 1];
const round = (value: number) => Math.round(value * 100) / 100;
/**
 * A key that is not in here gives undefined and is left to the browser. No step is 0, so a plain
 * falsy test is enough.
 */
const STEPS: Readonly<Record<string, number>> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

/** Values on axes around a middle. Over an axis, with pointer or keyboard, a card tells its values. */
export function Spider({
  axes,
  label,
  size = 200,
  max,
  accent = '#7c83ff',
  overlay,
  overlayAccent = '#fb7185',
  valueLabel = String,
}: SpiderProps) {
  const chart = useRef<SVGSVGElement>(null);
  // Kept apart from the named icon, so that leaving one kind of area does not shut the card of the
  // other.
  const [read, setRead] = useState<Pointed | null>(null);
  const [named, setNamed] = useState<Pointed | null>(null);
  /** The one that Tab leads to. */
  const [stop, setStop] = useState(0);

  const middle = size / 2;
  // Leaves room around the outer ring: at a size of 200 the ring lies 62 from the middle, the
  // labels 84, and the edge 100.
  const reach = size * 0.31;
  const glyph = size * 0.13;
  // With one or two axes the circle is still cut in three, so two axes stand 120 degrees apart and
  // not on one line.
  const count = Math.max(3, axes.length);
  // Axis 0 points up and the others follow clockwise, since y grows downwards in SVG. With three
  // axes and a size of 200, axis 2 at a distance of 31 stands at 240 degrees, which is 73.15,
  // 115.5.
  const at = (axis: number, distance: number) => {
    const angle = (axis / count) * 2 * Math.PI;
    return { x: round(middle + distance * Math.sin(angle)), y: round(middle - distance * Math.cos(angle)) };
  };
  const values = axes.map(({ value }) => value);
  // Values beyond the last axis are dropped, as they have no direction. A shorter overlay stays
  // short and gets fewer corners.
  const others = overlay?.slice(0, axes.length).map(({ value }) => value);
  // At least 1, so that values that are all zero or less never lead to a division by zero.
  const top = Math.max(1, max ?? Math.max(0, ...values, ...(others ?? [])));
  // With a top of 10 and a reach of 62, a value of 12 is cut to 10 and lies at 62, 5 lies at 31,
  // and -3 is raised to 0.
  const points = (series: readonly number[]) =>
    series.map((value, axis) => at(axis, (Math.min(Math.max(value, 0), top) / top) * reach));
  const outline = (corners: readonly { x: number; y: number }[]) => corners.map(({ x, y }) => `${x},${y}`).join(' ');
  // What comes later in SVG is painted on top, so the overlay goes first and the own shape stays
  // in front.
  const shapes = [
    ...(others ? [{ corners: points(others), color: overlayAccent, fill: 0.15, dashes: '3 2' }] : []),
    { corners: points(values), color: accent, fill: 0.27, dashes: undefined },
  ];
  // The own value comes before the overlay's, in the order of the colors that the card is given.
  // An axis that the overlay lacks yields one text.
  const told = (axis: number) =>
    [values[axis], others?.[axis]].flatMap((value) => (value === undefined ? [] : [valueLabel(value)]));

  const point = (axis: number, { clientX: x, clientY: y }: PointerEvent) => ({ axis, x, y });
  const turn = (event: KeyboardEvent<SVGElement>, axis: number) => {
    const step = STEPS[event.key];
    if (!step) return;
    // Keeps the arrow keys from scrolling the page as well.
    event.preventDefault();
    // The count is added because a remainder can be negative in JavaScript: from axis 0 of 3 to
    // the left it is (0 - 1 + 3) % 3, so 2.
    const next = (axis + step + axes.length) % axes.length;
    // Moves the focus alone. The focus handler of that axis then sets the tab stop and opens the
    // card. The index fits because the circles stand in the order of the axes.
    chart.current?.querySelectorAll<SVGElement>('[data-axis]')[next]?.focus();
  };
  return (
    <>
      {/* biome-ignore lint/a11y/useSemanticElements: a drawing has no fieldset. */}
      <svg ref={chart} className="spider" viewBox={`0 0 ${size} ${size}`} role="group" aria-label={label}>
        <g className="spider-web">
          {RINGS.map((share) => (
            <polygon key={share} points={outline(axes.map((_, axis) => at(axis, reach * share)))} />
          ))}
          {axes.map(({ label }, axis) => {
            const end = at(axis, reach);
            return <line key={label} x1={middle} y1={middle} x2={end.x} y2={end.y} />;
          })}
        </g>
        {shapes.map(({ corners, color, fill, dashes }) => (
          <polygon
            key={dashes ?? 'own'}
            points={outline(corners)}
            fill={color}
            fillOpacity={fill}
            stroke={color}
            strokeWidth={1.5}
            strokeLinejoin="round"
            strokeDasharray={dashes}
          />
        ))}
        {shapes.map(({ corners, color, dashes }) => (
          <g key={dashes ?? 'own'} fill={color}>
            {corners.map(({ x, y }, axis) => (
              <circle key={axes[axis]?.label} cx={x} cy={y} r={2.5} />
            ))}
          </g>
        ))}
        {axes.map(({ label, icon, tint }, axis) => {
          const { x, y } = at(axis, size * 0.42);
          if (!icon) {
            // Text grows away from the drawing: to the right of the middle it starts at its point,
            // to the left it ends there, and within one unit of the middle it is centred.
            const side = Math.abs(x - middle) < 1 ? 'middle' : x > middle ? 'start' : 'end';
            return (
              <text key={label} x={x} y={y} fontSize={size * 0.07} textAnchor={side} dominantBaseline="middle">
                {label}
              </text>
            );
          }
          // The icon is placed by its corner, so half its size is taken off. At a size of 200 the
          // glyph measures 26 and goes from 100, 16 to 87, 3.
          const corner = { x: round(x - glyph / 2), y: round(y - glyph / 2) };
          return (
            <g
              key={label}
              className="dyed"
              style={tint}
              onPointerEnter={(event) => setNamed(point(axis, event))}
              onPointerLeave={() => setNamed(null)}
            >
              <Icon name={icon} size={glyph} {...corner} />
              <circle cx={x} cy={y} r={glyph * 0.7} fill="transparent" />
            </g>
          );
        })}
        {axes.map(({ label }, axis) => {
          // Lies halfway out and is drawn last, so that these circles cover the shapes and receive
          // the pointer.
          const { x, y } = at(axis, reach * 0.55);
          const show = (event: PointerEvent) => setRead(point(axis, event));
          return (
            // biome-ignore lint/a11y/noInteractiveElementToNoninteractiveRole: it is read with the keyboard, and does nothing.
            <circle
              key={label}
              className="spider-axis"
              cx={x}
              cy={y}
              r={size * 0.16}
              role="img"
              aria-label={`${label}: ${told(axis).join(', ')}`}
              data-axis
              tabIndex={axis === stop ? 0 : -1}
              onPointerEnter={show}
              onPointerMove={show}
              onPointerLeave={() => setRead(null)}
              onKeyDown={(event) => turn(event, axis)}
              onFocus={({ currentTarget }) => {
                // The tab stop follows the focus, so that Tab comes back to the axis that was read
                // last.
                setStop(axis);
                // Focus that the browser does not mark as visible, as after a click, opens nothing
                // here: the pointer handlers already place the card.
                if (!currentTarget.matches(':focus-visible')) return;
                // The keyboard has no pointer position, so the card goes to the centre of the
                // circle.
                const { left, right, top, bottom } = currentTarget.getBoundingClientRect();
                setRead({ axis, x: (left + right) / 2, y: (top + bottom) / 2 });
              }}
              onBlur={() => setRead(null)}
            />
          );
        })}
      </svg>
      {named && (
        <TooltipCard
          text={axes[named.axis]?.label ?? ''}
          x={named.x}
          y={named.y}
          anchor={chart}
          onDismiss={() => setNamed(null)}
        />
      )}
      {read && (
        <ValueCard {...read} label={axes[read.axis]?.label} rows={told(read.axis)} colors={[accent, overlayAccent]} />
      )}
    </>
  );
}

interface ValueCardProps {
  x: number;
  y: number;
  label: string | undefined;
  rows: readonly string[];
  colors: readonly string[];
}

/** At most as wide as this, it turns to the other side of the pointer before the window ends. */
const CARD_PX = 140;

/**
 * Rendered into the body, outside the drawing, and hidden from screen readers because the axis has
 * the same text as its label. In a window 1000 wide, a pointer at 860 gives 860 + 10 + 140 = 1010,
 * so the card is set by its right edge and ends 10 pixels before the pointer. The colors are the
 * keys of the rows and must differ.
 */
const ValueCard = ({ x, y, label, rows, colors }: ValueCardProps) =>
  createPortal(
    <div
      className="tip spider-card"
      aria-hidden="true"
      style={{
        top: y + 10,
        ...(x + 10 + CARD_PX > window.innerWidth ? { right: window.innerWidth - x + 10 } : { left: x + 10 }),
      }}
    >
      <b>{label}</b>
      {rows.map((row, series) => (
        <span key={colors[series]}>
          <i className="dot" style={{ background: colors[series] }} />
          {row}
        </span>
      ))}
    </div>,
    document.body,
  );
