import type { CatalogKey } from '../../../../i18n/translate';
import { SITE } from '../../../../shared/site';
import { useT } from '../../useT';
import { phrase } from '../kit/phrase';

const LINKS = { terms: 'legal.termsLink', privacy: 'legal.privacyLink', eula: 'legal.eulaLink' } as const;

interface LegalTextProps {
  line: Extract<CatalogKey, 'legal.acceptLine' | 'legal.welcomeLine' | 'legal.gate.checkbox'>;
}

/** A sentence with links to the terms it speaks of. In the label of a box, pressing one does not tick the box. */
export function LegalText({ line }: LegalTextProps) {
  const t = useT();
  const link = (to: keyof typeof LINKS) => (
    <button
      type="button"
      className="font-medium text-link underline decoration-link/40 underline-offset-3 hover:decoration-link"
      onClick={(event) => {
        event.preventDefault();
        event.stopPropagation();
        window.api.app.openExternal(`${SITE}/${to}`);
      }}
    >
      {t(LINKS[to])}
    </button>
  );
  return phrase(t, line, { terms: link('terms'), privacy: link('privacy'), eula: link('eula') });
}
