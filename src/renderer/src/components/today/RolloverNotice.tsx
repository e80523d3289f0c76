/*
 * Renders a notice with three ways out: go to the history, turn the notice off, or close it. It
 * holds no state and does not check whether it is due, so whoever renders it decides that. The
 * buttons only call store actions and the panel's navigation.
 */
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { useWays } from '../panel/ways';

/** Says where yesterday's tasks are, until the user has read it. */
export function RolloverNotice() {
  const t = useT();
  const openHistory = useWays().wayTo('history');
  // Shared by the close button and the history button; the off button calls the separate disable
  // action instead.
  const dismiss = useTovrin((state) => state.dismissRolloverNotice);
  const disable = useTovrin((state) => state.disableRolloverNotice);
  return (
    <section className="mt-2.5 flex gap-2.5 rounded-lg bg-fill p-2.5 pl-3.5 text-xs" role="status">
      <Icon name="calendar" size={16} className="mt-0.5 text-link" />
      <div className="min-w-0 flex-1">
        <p className="text-pretty">{t('today.rolloverNotice')}</p>
        <div className="mt-1 -ml-3 flex flex-wrap">
          <Button
            look="bare"
            size="sm"
            className="text-link"
            onClick={() => {
              // Going to the history also counts as having read the notice, so it is dismissed on
              // the way.
              dismiss();
              openHistory();
            }}
          >
            {t('today.rolloverNoticeAction')}
          </Button>
          <Button look="bare" size="sm" onClick={disable}>
            {t('today.rolloverNoticeOff')}
          </Button>
        </div>
      </div>
      <IconButton label={t('common.dismiss')} className="small" onClick={dismiss}>
        <Icon name="close" size={14} />
      </IconButton>
    </section>
  );
}
