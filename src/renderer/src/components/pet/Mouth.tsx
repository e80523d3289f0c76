/*
 * Chooses the mouth in the same order as the eyes: thinking, then mood, then the user's style. The
 * free figure hands both the same mood and thinking flag, which keeps the halves of the face in
 * step, and uses neither while an expression is set.
 */
import type { ReactNode } from 'react';
import type { PetMood } from '../../../../shared/pet/look';
import { own } from '../../../../shared/read';
import type { FaceProps } from './Eyes';
import { INK, Line } from './shapes';

const DEFAULT = <Line d="M106 148Q120 164 134 148" />;

const STYLES: Record<string, ReactNode> = {
  smile: <Line d="M100 146Q120 168 140 146" />,
  grin: (
    <>
      <path d="M104 145Q120 169 136 145Q120 154 104 145Z" fill={INK} />
      <path d="M109 147H131L129 152Q120 156 111 152Z" fill="#fff" />
    </>
  ),
  cat: <Line d="M106 148Q113 156 120 149Q127 156 134 148" width={4} />,
  open: <ellipse cx={120} cy={151} rx={9} ry={10} fill={INK} />,
  flat: <Line d="M106 150H134" />,
  tongue: (
    <>
      <Line d="M104 147Q120 165 136 147" />
      <ellipse cx={122} cy={158} rx={6} ry={5} fill="#fb7185" />
    </>
  ),
  wavy: (
    <path
      d="M100 150Q105 143 110 150Q115 157 120 150Q125 143 130 150Q135 157 140 150"
      fill="none"
      stroke={INK}
      strokeWidth={4.5}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  ),
};

/**
 * An unlisted style, such as `default`, falls back to the plain smile.
 */
const StyleMouth = ({ style }: { style: string }) => own(STYLES, style) ?? DEFAULT;

/**
 * These are the same five moods that have eyes of their own. One added on a single side would mix
 * a mood's eyes with the mouth that the user chose, or the reverse.
 */
const MOODS: Partial<Record<PetMood, ReactNode>> = {
  celebrating: <path d="M102 146Q120 172 138 146Q120 156 102 146Z" fill={INK} />,
  resting: <Line d="M110 150Q120 158 130 150" />,
  dayOff: <Line d="M106 149Q120 160 134 149" />,
  tired: <ellipse cx={120} cy={152} rx={6} ry={8} fill={INK} />,
  focused: <Line d="M107 151H133" />,
};

const THINKING = <Line d="M114 153Q121 158 128 152" />;

export const Mouth = ({ mood, style, thinking = false }: FaceProps) =>
  thinking ? THINKING : (MOODS[mood] ?? <StyleMouth style={style} />);
