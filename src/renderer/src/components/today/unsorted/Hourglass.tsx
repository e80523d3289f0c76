import type { CSSProperties, Ref } from 'react';
import { Bent, Drawn, Full, Light, useDrawnId } from '../../kit/drawn';

interface HourglassProps {
  /** How much of the sand has run down: the task's part. */
  share: number;
  /** Yesterday's sand has the colour of dusk. */
  dusk: boolean;
  ref: Ref<HTMLDivElement>;
}

export const Hourglass = ({ ref, ...sand }: HourglassProps) => (
  <div ref={ref} className="hourglass">
    <Drawn size={76}>
      <Bent color="#a86a45" width={5} d="M26 17v68M74 17v68" />
      <path
        fill="#eaf0ff"
        opacity={0.7}
        d="M31 17h38c0 20-15 23-15 33.5S69 64 69 85H31c0-21 15-24 15-34.5S31 37 31 17z"
      />
      <Bent
        color="#8f9bd0"
        width={1.2}
        opacity={0.6}
        d="M31 20c1 17 15 20 15 30.5S32 64 31 82M69 20c-1 17-15 20-15 30.5S68 64 69 82"
      />
      <Sand {...sand} />
      <Light width={3} d="M38 23c1 6 4 9 7 13" />
      <Full
        tone="wood"
        d="M24 8h52a4 4 0 0 1 4 4v4a4 4 0 0 1-4 4H24a4 4 0 0 1-4-4v-4a4 4 0 0 1 4-4zM24 82h52a4 4 0 0 1 4 4v4a4 4 0 0 1-4 4H24a4 4 0 0 1-4-4v-4a4 4 0 0 1 4-4z"
      />
      <Light width={2.6} d="M27 12.5h14M27 86.5h14" />
    </Drawn>
  </div>
);

/** As a style and not as an attribute, a shape can run into the next. */
const shape = (d: string) => ({ d: `path("${d}")` }) as CSSProperties;

function Sand({ share, dusk }: Omit<HourglassProps, 'ref'>) {
  const [above, below] = [useDrawnId('above'), useDrawnId('below')];
  const fill = `url(#${useDrawnId(dusk ? 'coral' : 'lilac')})`;
  const foot = 84 - 12 * share;
  return (
    <>
      <clipPath id={above}>
        <path d="M34.5 20h31c0 18-13 22-14 30h-3c-1-8-14-12-14-30z" />
      </clipPath>
      <clipPath id={below}>
        <path d="M50 55c2 8 16 12 17 29H33c1-17 15-21 17-29z" />
      </clipPath>
      <g clipPath={`url(#${above})`}>
        <path className="sand" fill={fill} style={shape(`M30 ${24 + 24 * share}q20 5 40 0V52H30z`)} />
      </g>
      <g clipPath={`url(#${below})`}>
        <path className="sand" fill={fill} style={shape(`M30 90V${foot}Q50 ${80 - 32 * share} 70 ${foot}V90z`)} />
      </g>
      {share > 0 && <Bent color={dusk ? '#ea6a68' : '#9a7fe2'} width={1.6} d="M50 48v24" />}
    </>
  );
}
