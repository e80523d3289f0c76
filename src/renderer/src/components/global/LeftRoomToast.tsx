import { useEffect } from 'react';
import { useTovrin } from '../../store/index';
import { useToasts } from '../kit/toasts';

/** Tells who was taken out of a group's room, once they look at the window. */
export function LeftRoomToast() {
  const group = useTovrin((state) => state.leftUnanswered);
  const attended = useTovrin((state) => state.attended);
  useEffect(() => {
    if (!attended || group === null) return;
    const { t } = useTovrin.getState();
    const text = group ? t('focus.cycle.expiredLeft', { group }) : t('focus.cycle.expiredLeftGeneric');
    useToasts.getState().push(text, 'info');
    useTovrin.setState({ leftUnanswered: null });
  }, [attended, group]);
  return null;
}
