/*
 * Shows the look that the pieces share: sizes of type, colours and icons. All three sections are
 * stateless and go the same way, from a list of names to one sample for each. Sizes and colours
 * are turned into the names of CSS variables, so the samples follow the theme by themselves.
 */
import { Icon } from '../Icon';
import { type IconName, PATHS } from '../icons';
import { Tip } from '../Tip';
import { Part, say } from './parts';

/**
 * Each entry holds the end of a variable's name, a sample text and extra classes. "xl" is read as
 * var(--text-xl), so the first part must match a variable in the styles; it is also the React key.
 */
const SIZES = [
  ['clock', '25:00', 'num -tracking-[0.03em]'],
  ['xl', 'Level 24 - Star III', '-tracking-[0.02em] font-semibold'],
  ['lg', 'Ready. What are we working on?', '-tracking-[0.01em]'],
  ['base', 'Leave the group session?', 'font-semibold'],
  ['sm', 'The size of almost everything: rows, buttons, fields, explanations.', ''],
  ['xs', 'Times, counts and whatever stands beside a title', 'muted'],
  ['2xs', 'Inside chips and badges only', 'muted'],
] as const;

export const Type = () => (
  <Part title="Type" about="The system's own face: 400 to read, 500 to lead a row, 600 to find.">
    <div className="type stack">
      {SIZES.map(([size, text, look]) => (
        <p key={size}>
          <span className="cap">text-{size}</span>
          <span className={look} style={{ fontSize: `var(--text-${size})`, lineHeight: 1.2 }}>
            {say(text)}
          </span>
        </p>
      ))}
    </div>
  </Part>
);

/**
 * Split at single spaces, so a doubled space would add a swatch without a name. Each word
 * completes a variable: "teal-400" is painted with var(--color-teal-400).
 */
const COLOURS =
  'canvas surface row fill press line edge white muted link teal-400 indigo-400 focus break danger warning success sky dawn';

export const Colours = () => (
  <Part title="Colours" about="Named for their work. A theme sets eight or nine of them; the rest follow.">
    <div className="swatches">
      {COLOURS.split(' ').map((name) => (
        <span key={name} className="cap">
          <i style={{ background: `var(--color-${name})` }} />
          {name}
        </span>
      ))}
    </div>
  </Part>
);

/**
 * Reads the names from PATHS, so a new icon turns up here without an edit. The cast is needed
 * because Object.keys is typed as returning plain strings.
 */
export const Icons = () => (
  <Part title="Icons" about="24 units, stroke 1.8, round ends, never filled. Drawn at 16, beside a title at 14.">
    <div className="icons muted">
      {(Object.keys(PATHS) as IconName[]).map((name) => (
        <Tip key={name} text={name}>
          <Icon name={name} size={20} />
        </Tip>
      ))}
    </div>
  </Part>
);
