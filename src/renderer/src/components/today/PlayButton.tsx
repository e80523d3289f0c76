import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { startTimer } from '../focus/timerActions';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';

interface PlayButtonProps {
  /** The task or step that the focus is for. */
  id: string;
  minutes: number | undefined;
}

/** Starts a focus of the planned length on one item, and leads to the timer. */
export function PlayButton({ id, minutes = 0 }: PlayButtonProps) {
  const t = useT();
  const start = () => {
    void startTimer('focus', minutes, id);
    useTovrin.getState().setNavTo('focus');
  };
  return (
    <IconButton
      label={t(minutes > 0 ? 'today.focusStep' : 'today.focusStep.noTime')}
      className="small play"
      disabled={minutes <= 0}
      onClick={start}
    >
      <Icon name="focus_now" size={12} strokeWidth={2.4} />
    </IconButton>
  );
}
