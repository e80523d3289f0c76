import { type CSSProperties, memo, useInsertionEffect } from 'react';
import { ACHIEVEMENTS } from '../../../../shared/progression/achievements';
import { Icon } from '../kit/Icon';
import { type Mark, markOf } from './categories';
import type { GlyphName } from './glyphs';
import { shareLights } from './lights';
import { medal, medalStep, twinklingStars } from './medal';

/** The look of a badge. */
interface BadgeArt extends Mark {
  glyph: GlyphName;
  step: number;
}

const ART = new Map(
  ACHIEVEMENTS.map(({ id, category }): [string, BadgeArt] => {
    // They stand in the order of their thresholds; the number in an id is only a name.
    const ladder = ACHIEVEMENTS.filter((other) => other.category === category);
    const rung = ladder.findIndex((other) => other.id === id) + 1;
    return [id, { ...markOf(category), glyph: category, step: medalStep(rung, ladder.length) }];
  }),
);

const artOf = (id: string): BadgeArt | undefined => ART.get(id);

/** The colours of a category, beside `badge-hue`: `--hue` is the accent, `--ink` can be read on the ground. */
export const badgeHue = ({ accent, light, dark }: Mark): CSSProperties =>
  ({ '--hue': accent, '--dye': light, '--glow': dark }) as CSSProperties;

interface AchievementIconProps {
  id: string;
  unlocked: boolean;
  size?: number;
  /** Stars on a badge that is earned. */
  twinkle?: boolean;
  /** Where badges of another kind come from. */
  art?: (id: string) => BadgeArt | undefined;
  /** Draws something for a badge that nobody knows. */
  fallback?: boolean;
}

/** A badge, at any size. Its name stands beside it. */
export const AchievementIcon = memo(function AchievementIcon({
  id,
  unlocked,
  size = 40,
  twinkle = true,
  art = artOf,
  fallback = false,
}: AchievementIconProps) {
  useInsertionEffect(shareLights, []);
  const look = art(id);
  if (!look) return <Unknown size={size} drawn={fallback} />;
  return (
    <svg
      className={`medal ${unlocked ? '' : 'is-cast'}`}
      style={badgeHue(look)}
      width={size}
      height={size}
      viewBox="0 0 100 100"
      aria-hidden="true"
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the drawings are our own.
      dangerouslySetInnerHTML={{
        __html: medal(look.glyph, look.step) + (unlocked && twinkle ? twinklingStars(size) : ''),
      }}
    />
  );
});

function Unknown({ size, drawn }: { size: number; drawn: boolean }) {
  const side = Math.max(10, Math.round(size * 0.42));
  const start = (size - side) / 2;
  return (
    <svg className="medal text-muted" width={size} height={size} aria-hidden="true">
      {drawn && (
        <>
          <circle className="medal-none" cx="50%" cy="50%" r="44%" />
          <Icon name="hall_glory" size={side} x={start} y={start} />
        </>
      )}
    </svg>
  );
}
