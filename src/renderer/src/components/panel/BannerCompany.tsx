import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { useWithWhom } from '../../useWithWhom';
import { useNameMask } from '../kit/mask';

/** With whom the open focus is shared, or why it is not any more. It stands in a button: a hidden name cannot be shown here. */
export function BannerCompany() {
  const t = useT();
  const mask = useNameMask();
  const beside = useWithWhom();
  const minutes = useTovrin(({ cofocus }) => cofocus.session?.minutes ?? 0);
  if (beside.whom === 'room') {
    const kind = t(beside.kind === 'timeless' ? 'focus.banner.timeless' : 'focus.banner.timed');
    return <small className="cut">{t('focus.banner.group', { name: beside.name, kind })}</small>;
  }
  if (beside.whom !== 'friend' && beside.whom !== 'stranger') return null;
  const who = mask(beside.name, beside.streamName);
  const isGone = beside.whom === 'friend' && !beside.isThere;
  return (
    <small className="cut">
      {isGone
        ? t(beside.hasLeft ? 'focus.partnerLeft' : 'focus.partnerLost', { who })
        : t('focus.banner.cofocus', { name: who, n: minutes })}
    </small>
  );
}
