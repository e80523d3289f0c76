import { useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import type { CatalogKey } from '../../../../i18n/translate';
import { useT } from '../../useT';
import { Button } from './Button';
import { BackScope } from './backHandler';
import { ByItself } from './byItself';
import { TabSwitch } from './TabSwitch';
import { placeCard } from './tourPlace';
import { useModalGuard } from './useModalGuard';
import { useOpenDialog } from './useOpenDialog';
import { useTarget } from './useTarget';

export interface TourStep {
  /** Finds what it is about, by a mark that the screen puts there for it. Without one, its card stands in the middle. */
  selector: string;
  title: CatalogKey;
  body: CatalogKey;
}

interface SpotlightTourProps {
  steps: readonly TourStep[];
  /** After the last step, or when the user has seen enough. */
  onDone: () => void;
  /** Neither Escape nor a step back ends it. */
  stays?: boolean;
  /** Brings each target to the middle of what it scrolls in. */
  scrolls?: boolean;
}

/**
 * Leads through a screen one thing at a time: all but that one is dark, and a card beside it says what it is for. A click
 * anywhere beside the card goes on, and reaches nothing of the screen.
 */
export const SpotlightTour = (props: SpotlightTourProps) => (
  <ByItself value={true}>
    <Tour {...props} />
  </ByItself>
);

function Tour({ steps, onDone, stays = false, scrolls = false }: SpotlightTourProps) {
  const t = useT();
  const layer = useRef<HTMLDivElement>(null);
  const card = useRef<HTMLElement>(null);
  const [at, setAt] = useState(0);
  // A tour can become shorter while it runs.
  const nth = Math.min(at, steps.length - 1);
  const step = steps[nth] as TourStep;
  const isLast = nth === steps.length - 1;
  const next = () => (isLast ? onDone() : setAt(nth + 1));

  useModalGuard();
  const dialog = useOpenDialog({ layer, panel: card, z: 60, controls: true, onBack: stays ? undefined : onDone });
  const { target, width, height } = useTarget(step.selector, scrolls);
  const [cardHeight, setCardHeight] = useState(220);
  useLayoutEffect(() => setCardHeight(card.current?.offsetHeight ?? 0));
  const { side, style } = placeCard({ target, width, height, cardHeight });
  return createPortal(
    <BackScope value={dialog.seq}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the card has buttons for the keyboard. */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: see above. */}
      <div
        ref={layer}
        className={`spotlight ${target ? '' : 'is-veiled'}`}
        onClick={next}
        // The keyboard stays with the card.
        onMouseDown={(event) => event.preventDefault()}
        data-coach
        data-collapse-ignore
      >
        {target && <div className="spotlight-hole" style={target} />}
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: a click on the card is none beside it. */}
        <section
          ref={card}
          className={`coach ${side}`}
          style={style}
          role="dialog"
          aria-modal="true"
          aria-label={t(step.title)}
          tabIndex={-1}
          onClick={(event) => event.stopPropagation()}
          // Light in every theme, like a note that is laid on the screen.
          data-theme="tovrin-light"
        >
          <Button look="bare" size="sm" className="coach-skip" onClick={onDone}>
            {t('tour.skip')}
          </Button>
          <div aria-live="polite">
            <TabSwitch activeKey={`${nth}`} order={steps.map((_, place) => `${place}`)}>
              <h2>{t(step.title)}</h2>
              <p>{t(step.body)}</p>
            </TabSwitch>
          </div>
          <footer>
            <Button look="bare" disabled={nth === 0} onClick={() => setAt(nth - 1)}>
              {t('tour.back')}
            </Button>
            <span className="coach-dots">
              {steps.map(({ selector }, place) => (
                <i key={selector} className={place === nth ? 'is-here' : ''} />
              ))}
            </span>
            <Button look="main" autoFocus onClick={next}>
              {t(isLast ? 'tour.done' : 'tour.next')}
            </Button>
          </footer>
        </section>
      </div>
    </BackScope>,
    document.body,
  );
}
