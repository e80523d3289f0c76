import { startTransition, useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import type { SettingsTab, SettingsTarget } from '../../store/places';
import { useT } from '../../useT';
import { Icon } from '../kit/Icon';
import { ModalShell } from '../kit/ModalShell';
import { Press } from '../kit/Press';
import { useKeptFocus } from '../kit/useKeptFocus';
import { useModalGuard } from '../kit/useModalGuard';
import { onDemand } from '../onDemand';
import { PageOver } from '../panel/PageOver';
import type { PageProps } from '../panel/ways';
import { TABS } from './tabs';

const About = onDemand(async () => (await import('../about/AboutView')).AboutView);

/** All that can be set, a tab for each area. Every control acts at once; there is nothing to save. */
export function Settings({ onClose, scrollTo }: PageProps<SettingsTarget>) {
  useModalGuard();
  const t = useT();
  const [about, setAbout] = useState(false);
  const [picked, setPicked] = useState<SettingsTab>(scrollTo?.tab ?? 'general');
  const [at, setAt] = useState(scrollTo?.at);
  // The tab on show stays until the other one is loaded.
  const showTab = (tab: SettingsTab) => startTransition(() => setPicked(tab));

  // Each request is an object of its own: asked for the same tab again, the page goes there again.
  const [followed, setFollowed] = useState(scrollTo);
  if (scrollTo !== followed) {
    setFollowed(scrollTo);
    if (scrollTo) {
      setPicked(scrollTo.tab);
      setAt(scrollTo.at);
      setAbout(false);
    }
  }

  const shown = TABS.find(({ id }) => id === picked) ?? TABS[0];
  // The keyboard goes along when a button of this tab leads to another.
  const side = useKeptFocus(shown);
  const [scrolled, setScrolled] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each tab begins at its top.
  useEffect(() => {
    side.ref.current?.scrollTo(0, 0);
  }, [shown]);
  if (!shown) return null;
  const { Content } = shown;
  return (
    <PageOver over={about ? <About onClose={() => setAbout(false)} /> : null} onClose={() => setAbout(false)}>
      <ModalShell bg="bg-canvas" still onBack={onClose}>
        <header className="page-head">
          <h1>{t('settings.title')}</h1>
        </header>
        <div className="beside">
          <nav aria-label={t('settings.title')}>
            {TABS.map((tab) => (
              <Press
                key={tab.id}
                className="menu-row"
                tip={t(`settings.tab.${tab.id}`)}
                aria-current={tab === shown ? 'page' : undefined}
                onClick={() => showTab(tab.id)}
              >
                <i className="relative">
                  <Icon name={tab.icon} size={14} />
                  {tab.hasNews && <NewsDot of={tab.hasNews} />}
                </i>
                <span className="wrap-anywhere min-w-0 hyphens-auto text-left">{t(`settings.tab.${tab.id}`)}</span>
              </Press>
            ))}
          </nav>
          <div
            {...side}
            className={`side ${scrolled ? 'is-scrolled' : ''}`}
            onScroll={({ currentTarget }) => setScrolled(currentTarget.scrollTop > 0)}
          >
            <div className="cards" tabIndex={-1} data-next>
              {!shown.isTitled && <h2 className="sr-only">{t(`settings.tab.${shown.id}`)}</h2>}
              <Content
                key={shown.id}
                at={at}
                onArrived={() => setAt(undefined)}
                showTab={showTab}
                openAbout={() => startTransition(() => setAbout(true))}
                onClose={onClose}
              />
            </div>
          </div>
        </div>
      </ModalShell>
    </PageOver>
  );
}

function NewsDot({ of }: { of: NonNullable<(typeof TABS)[number]['hasNews']> }) {
  return useTovrin(of) && <span className="news-dot" />;
}
