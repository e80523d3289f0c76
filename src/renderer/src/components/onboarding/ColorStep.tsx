/*
 * Shows a swatch for each starting colour and saves the pressed one at once through the store. The
 * mark on a swatch comes from the store's blobColor, so no choice is kept here.
 */
import type { CSSProperties } from 'react';
import { colorScheme } from '../../../../shared/pet/colors';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Press } from '../kit/Press';
import { Heading } from './Heading';

/** Those to begin with. */
const ONBOARD_COLORS = [
  'flamingo',
  'rose',
  'tangerine',
  'peach',
  'cream',
  'forest',
  'sky',
  'violet',
  'lavender',
  'slate',
] as const;

/** The pet gets its colour. */
export function ColorStep() {
  const t = useT();
  const chosen = useTovrin((state) => state.blobColor);
  // A failed save is swallowed, so it causes no unhandled rejection and no message; the mark goes
  // on following blobColor.
  const choose = (blobColor: string) =>
    void useTovrin
      .getState()
      .commitCosmetics({ blobColor })
      .catch(() => undefined);
  return (
    <>
      <Heading>{t('onboard.colorTitle')}</Heading>
      <div className="glazes">
        {ONBOARD_COLORS.map((id) => {
          // Both colours reach the stylesheet as custom properties, which CSSProperties doesn't
          // know, hence the cast below.
          const { top, bottom } = colorScheme(id);
          const name = t(`color.${id}`);
          return (
            <Press
              key={id}
              tip={name}
              aria-label={name}
              aria-pressed={id === chosen}
              style={{ '--from': top, '--to': bottom } as CSSProperties}
              onClick={() => choose(id)}
            />
          );
        })}
      </div>
      <p className="side-note">{t('onboard.colorHint')}</p>
    </>
  );
}
