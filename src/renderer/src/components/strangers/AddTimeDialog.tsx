import { useState } from 'react';
import { type AddTimeLimits, defaultAddMinutes, pickedAddMinutes } from '../../strangers/addTime';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { OriginDialog } from '../kit/OriginDialog';
import { Slider } from '../kit/Slider';

interface StrangerAddTimeDialogProps {
  /** As they are now: they may shrink while the user chooses. */
  limits: AddTimeLimits;
  onAdd: (minutes: number) => void;
  onClose: () => void;
}

/** How many minutes the user wants to stay longer. */
export function StrangerAddTimeDialog({ limits, onAdd, onClose }: StrangerAddTimeDialogProps) {
  const t = useT();
  const [chosen, choose] = useState(() => defaultAddMinutes(limits));
  const minutes = pickedAddMinutes(chosen, limits);
  const { left, sliderMax, presets } = limits;
  const title = t('stranger.extend.action');
  const words = t('stranger.lobby.minutes', { minutes });
  return (
    <OriginDialog onClose={onClose} title={title} className="stranger-dialog">
      {(close) => (
        <>
          {left !== null && <p>{t('stranger.extend.picker.room', { minutes: left, n: left })}</p>}
          <div className="stranger-presets">
            {presets.map((preset) => (
              <Button
                key={preset}
                look="bare"
                size="sm"
                aria-pressed={preset === minutes}
                onClick={() => choose(preset)}
              >
                {t('stranger.lobby.minutes', { minutes: preset })}
              </Button>
            ))}
          </div>
          <div className="stranger-minutes">
            <Slider
              label={t('stranger.extend.picker.slider')}
              value={minutes}
              min={1}
              max={sliderMax}
              aria-valuetext={words}
              onChange={choose}
            />
            <b>{words}</b>
          </div>
          <footer>
            <Button look="bare" onClick={close}>
              {t('friends.cancel')}
            </Button>
            <Button
              look="main"
              disabled={minutes <= 0}
              onClick={() => {
                onAdd(minutes);
                close();
              }}
            >
              {t('stranger.extend.picker.confirm', { minutes, n: minutes })}
            </Button>
          </footer>
        </>
      )}
    </OriginDialog>
  );
}
