/*
 * Draws the about page inside a modal shell: the program's version and links first, then credits,
 * then the feedback form. The version is asked for once here and handed down, so the text on the
 * page and the report sent from the form name the same one. When the caller asks for the feedback
 * section, an effect scrolls there after the page has been drawn.
 */
import { useEffect, useRef } from 'react';
import { SITE } from '../../../../shared/site';
import { useT } from '../../useT';
import { ModalShell } from '../kit/ModalShell';
import { reducedMotion } from '../kit/motion';
import { useModalGuard } from '../kit/useModalGuard';
import { PageSky } from '../panel/PageSky';
import { Blob } from '../pet/Blob';
import { useVersion } from '../useVersion';
import { BugReportForm } from './BugReportForm';
import { ExtLink } from './ExtLink';
import { SocialLinks } from './SocialLinks';

interface AboutViewProps {
  onClose: () => void;
  /** The user wants to say something. */
  scrollToFeedback?: boolean;
}

/** The program's story, the people who helped to make it, and a word to its makers. Opens over another page. */
export function AboutView({ onClose, scrollToFeedback = false }: AboutViewProps) {
  useModalGuard();
  const t = useT();
  // May be empty, in which case the version line below shows no words instead of a label without a
  // number.
  const version = useVersion();
  const feedback = useRef<HTMLElement>(null);
  useEffect(() => {
    if (!scrollToFeedback) return;
    // Waits for the next frame, so the scroll starts from a page that is in place. The position is
    // read from the ref at that moment, and a ref that is still empty makes this do nothing.
    const frame = requestAnimationFrame(() =>
      feedback.current?.scrollIntoView({ block: 'start', behavior: reducedMotion() ? 'instant' : 'smooth' }),
    );
    // Without this, a page closed within the same frame would still run the scroll.
    return () => cancelAnimationFrame(frame);
  }, [scrollToFeedback]);
  return (
    <ModalShell z={40} bg="bg-canvas" className="about-page" stickyHeader onBack={onClose}>
      <header className="page-head">
        <h1>{t('about.title')}</h1>
      </header>
      <section className="about-self">
        <PageSky />
        <span className="about-pet">
          <Blob mood="idle" size={128} />
        </span>
        <p className="about-small num">{version && t('about.version', { v: version })}</p>
        <h2>{t('about.tagline')}</h2>
        <SocialLinks />
        <div className="about-links">
          <ExtLink url={SITE} label={t('about.website')} />
          <ExtLink url={`${SITE}/privacy`} label={t('about.privacy')} />
          <ExtLink url={`${SITE}/terms`} label={t('about.terms')} />
        </div>
      </section>
      <section className="about-credits">
        <h3>{t('about.creditsTitle')}</h3>
        <p className="about-small">{t('about.iconsCredit')}</p>
        <div className="about-links">
          <ExtLink url="https://github.com/twitter/twemoji" label="Twemoji" />
          <ExtLink url="https://creativecommons.org/licenses/by/4.0/" label="CC BY 4.0" />
        </div>
      </section>
      <section ref={feedback} className="about-feedback">
        <BugReportForm version={version} />
      </section>
      <footer className="about-small">
        {t('about.builtWith')}
        <br />
        {t('about.copyright')}
      </footer>
    </ModalShell>
  );
}
