import type { CatalogKey } from '../../../../i18n/translate';
import { SITE } from '../../../../shared/site';
import { useT } from '../../useT';

const LINKS = { terms: 'legal.termsLink', privacy: 'legal.privacyLink', eula: 'legal.eulaLink' } as const;
type Link = keyof typeof LINKS;

const TOKEN = /\{(terms|privacy|eula)\}/;

/** Left as they are by the lookup. */
const TOKENS = { terms: '{terms}', privacy: '{privacy}', eula: '{eula}' };

interface LegalTextProps {
  line: Extract<CatalogKey, 'legal.acceptLine' | 'legal.welcomeLine' | 'legal.gate.checkbox'>;
}

/** A sentence with links to the terms it speaks of. In the label of a box, pressing one does not tick the box. */
export function LegalText({ line }: LegalTextProps) {
  const t = useT();
  // Every second piece is the word of a link.
  return t(line, TOKENS)
    .split(TOKEN)
    .map((piece, nth) =>
      nth % 2 === 0 ? (
        piece
      ) : (
        <button
          // biome-ignore lint/suspicious/noArrayIndexKey: the sentence only changes with the language.
          key={nth}
          type="button"
          className="font-medium text-link underline decoration-link/40 underline-offset-3 hover:decoration-link"
          onClick={(event) => {
            event.preventDefault();
            event.stopPropagation();
            window.api.app.openExternal(`${SITE}/${piece}`);
          }}
        >
          {t(LINKS[piece as Link])}
        </button>
      ),
    );
}
