import { type CSSProperties, type PointerEvent, useId, useState } from 'react';
import { hexToRgb, hsvToRgb, rgbToHex, rgbToHsv } from '../../../../lib/color/hsv';
import type { Rgb } from '../../../../lib/color/rgb';
import { clamp } from '../../../../shared/read';
import { TAG_COLORS } from '../../../../shared/tags';
import { NumberInput } from './NumberInput';
import { Press } from './Press';

/** The field begins with this while there is no colour. */
const DEFAULT: Rgb = [124, 131, 255];

const CHANNELS = ['r', 'g', 'b'] as const;

interface ColorFieldProps {
  value: string | undefined;
  /** Called at every change, many times while something is dragged. */
  onChange: (color: string) => void;
}

/** Chooses a colour: one that is offered, or any. */
export function ColorField({ value = '', onChange }: ColorFieldProps) {
  const id = useId();
  const rgb = hexToRgb(value) ?? DEFAULT;
  const [h, s, v] = rgbToHsv(...rgb);
  const emit = (h: number, s: number, v: number) => onChange(rgbToHex(...hsvToRgb(h, s, v)));
  return (
    <div className="color-field" style={{ '--hue': `hsl(${h} 100% 50%)` } as CSSProperties}>
      <div className="swatch-grid">
        {TAG_COLORS.map((swatch) => (
          <Swatch key={swatch} color={swatch} value={value} onChoose={onChange} />
        ))}
      </div>
      <Area className="color-square" x={s} y={1 - v} onMove={(x, y) => emit(h, x, 1 - y)} />
      {/* Of a grey, no hue would show. */}
      <Area className="color-hue" x={h / 360} y={0.5} onMove={(x) => emit(x * 360, s || 1, v || 1)} />
      <div className="color-numbers">
        <span className="color-preview" style={{ background: value || undefined }} />
        {CHANNELS.map((channel, at) => (
          <label key={channel} htmlFor={`${id}${channel}`}>
            {channel}
            <Channel
              id={`${id}${channel}`}
              value={rgb[at] ?? 0}
              onChange={(value) => onChange(rgbToHex(...(rgb.with(at, value) as Rgb)))}
            />
          </label>
        ))}
      </div>
    </div>
  );
}

interface ChannelProps {
  id: string;
  value: number;
  onChange: (value: number) => void;
}

/** Emptied, it counts as 0 and stays empty: with a 0 in it, the next digit would make it "07". */
function Channel({ id, value, onChange }: ChannelProps) {
  const [empty, setEmpty] = useState(false);
  return (
    <NumberInput
      id={id}
      min={0}
      max={255}
      value={empty && value === 0 ? '' : value}
      onChange={(typed) => {
        setEmpty(typed === '');
        onChange(clamp(Number.parseInt(typed, 10) || 0, 0, 255));
      }}
      onBlur={() => setEmpty(false)}
    />
  );
}

interface SwatchProps {
  color: string;
  /** The colour that is chosen now. */
  value: string | undefined;
  onChoose: (color: string) => void;
}

/** One of the colours that are offered. */
export const Swatch = ({ color, value, onChoose }: SwatchProps) => (
  <Press
    className="swatch"
    style={{ background: color }}
    tip={color}
    aria-label={color}
    aria-pressed={color.toLowerCase() === value?.toLowerCase()}
    onClick={() => onChoose(color)}
  />
);

interface AreaProps {
  className: string;
  /** Where its marker stands, from 0 to 1. */
  x: number;
  y: number;
  onMove: (x: number, y: number) => void;
}

/** For the pointer alone: a user without one types the numbers. */
function Area({ className, x, y, onMove }: AreaProps) {
  const point = ({ clientX, clientY, currentTarget }: PointerEvent) => {
    const { left, top, width, height } = currentTarget.getBoundingClientRect();
    onMove(clamp((clientX - left) / width, 0, 1), clamp((clientY - top) / height, 0, 1));
  };
  return (
    <div
      className={className}
      aria-hidden
      onPointerDown={(event) => {
        event.currentTarget.setPointerCapture(event.pointerId);
        point(event);
      }}
      onPointerMove={(event) => event.currentTarget.hasPointerCapture(event.pointerId) && point(event)}
    >
      <i style={{ left: `${x * 100}%`, top: `${y * 100}%` }} />
    </div>
  );
}
