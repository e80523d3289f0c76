import { useEffect, useState } from 'react';
import type { JourneyElementData } from '../../../../shared/media/scenes';
import { roman } from '../../../../shared/progression/journey';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { CloseButton } from '../kit/CloseButton';
import { Icon } from '../kit/Icon';
import { OriginDialog } from '../kit/OriginDialog';
import { useWindowSize } from '../kit/useWindowSize';
import { elementPicture, fetchPicture } from '../scenes/thumbs';
import { ElementArt } from './ElementArt';
import { isPointOfLight, skyWidthPx } from './ladder';

export interface JourneyElementView {
  el: JourneyElementData;
  /** Its small picture, until the large one is there. */
  url: string;
  level: number;
  tier: number;
  sublevel: number;
  /** The level lies ahead of whose journey it is. */
  locked: boolean;
  /** It stands in the sky that the user has chosen, and can be hidden there. */
  toggle?: { tier: number; sublevel: number };
}

interface JourneyElementDialogProps {
  view: JourneyElementView;
  /** Over the whole window, or inside the dialog that it is drawn in. */
  mode?: 'page' | 'layer';
  onClose: () => void;
}

/** The element that a level brings, large. */
export function JourneyElementDialog({ view, mode = 'layer', onClose }: JourneyElementDialogProps) {
  const { el, level, tier, sublevel, locked, toggle } = view;
  const t = useT();
  const url = useLarge(view);
  useWindowSize();
  const title = t('growth.levelTitle', { level, stage: t(`title.${tier}` as 'title.1'), rank: roman(sublevel) });
  return (
    <OriginDialog
      inside={mode === 'layer'}
      ariaLabel={title}
      className="element-dialog"
      backdropClassName="scrim-deep"
      onClose={onClose}
    >
      {(close) => (
        <>
          <header>
            <h2 className="cut">{title}</h2>
            <CloseButton onClick={close} />
          </header>
          {locked && (
            <span className="chip">
              <Icon name="lock" size={11} />
              {t('journey.lockedBadge')}
            </span>
          )}
          <div className="sky-tile">
            {/* A star is as large as it is in the sky: blown up, it would be only a spot. */}
            <ElementArt el={el} url={url} fit="86%" widthPx={isPointOfLight(el) ? skyWidthPx(el) : undefined} />
          </div>
          {toggle && <SkyToggle {...toggle} />}
        </>
      )}
    </OriginDialog>
  );
}

function useLarge({ el, url }: JourneyElementView): string {
  const [large, setLarge] = useState<string>();
  useEffect(() => {
    const picture = elementPicture(el);
    let isLate = false;
    if (picture)
      void fetchPicture(picture).then((url) => {
        if (url && !isLate) setLarge(url);
      });
    return () => {
      isLate = true;
    };
  }, [el]);
  return large ?? url;
}

function SkyToggle({ tier, sublevel }: { tier: number; sublevel: number }) {
  const t = useT();
  const isShown = useTovrin((state) => !state.journeyHiddenElements[tier]?.includes(sublevel));
  return (
    <footer>
      <Button
        size="sm"
        aria-pressed={isShown}
        onClick={() => useTovrin.getState().toggleJourneyElement(tier, sublevel)}
      >
        <Icon name={isShown ? 'eye' : 'eye_off'} size={14} />
        {t(isShown ? 'journey.elementShown' : 'journey.elementHidden')}
      </Button>
    </footer>
  );
}
