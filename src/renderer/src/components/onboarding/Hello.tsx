/*
 * Greets the user and then asks for the pet's name, in two stages that the parent opens: the
 * heading with greets, the form with opens. The name belongs to the parent; typing and pressing an
 * idea both go through onName, and Enter calls onNext. Only the suggested names are kept here.
 */
import { useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { LegalText } from '../global/LegalText';
import { IconButton } from '../kit/IconButton';
import { Press } from '../kit/Press';
import { Heading } from './Heading';
import { onEnter } from './onEnter';
import { suggestPetNames } from './petNames';

const IDEAS = 4;
/**
 * Limits what is typed; a name that comes from an idea or from the parent isn't cut here.
 */
const NAME_MAX = 24;

interface HelloProps {
  /** The pet has said hello. */
  greets: boolean;
  /** It has made room for its name. */
  opens: boolean;
  name: string;
  onName: (name: string) => void;
  onNext: () => void;
}

/** The pet asks for its name. */
export function Hello({ greets, opens, name, onName, onNext }: HelloProps) {
  const t = useT();
  const lang = useTovrin((state) => state.lang);
  const [ideas, setIdeas] = useState<readonly string[]>([]);
  // Names are drawn on mount and again when the language changes, not while rendering, else each
  // typed letter would shuffle them. Until this has run the list is empty, and the whole row is
  // hidden with its shuffle button.
  useEffect(() => setIdeas(suggestPetNames(lang, IDEAS)), [lang]);
  return (
    <>
      {greets && <Heading>{t('onboard.welcomeGreeting')}</Heading>}
      {opens && (
        <div className="naming">
          <p className="ask">{t('onboard.welcomeAsk')}</p>
          <label className="field big">
            <input
              // biome-ignore lint/a11y/noAutofocus: it is what the pet asks for.
              autoFocus
              aria-label={t('onboard.welcomeAsk')}
              placeholder={t('onboard.namePlaceholder')}
              maxLength={NAME_MAX}
              value={name}
              onFocus={({ currentTarget }) => currentTarget.select()}
              onChange={({ target }) => onName(target.value)}
              onKeyDown={onEnter(onNext)}
            />
          </label>
          {ideas.length > 0 && (
            <div className="beans">
              {ideas.map((idea) => (
                <Press key={idea} className="bean" aria-pressed={idea === name} onClick={() => onName(idea)}>
                  {idea}
                </Press>
              ))}
              <IconButton
                label={t('onboard.nameShuffle')}
                icon="shuffle"
                className="round"
                onClick={() => setIdeas(suggestPetNames(lang, IDEAS))}
              />
            </div>
          )}
          {window.startup.isForeign && <p className="side-note">{t('onboard.foreignData')}</p>}
          <p className="side-note at-foot">
            <LegalText line="legal.welcomeLine" />
          </p>
        </div>
      )}
    </>
  );
}
