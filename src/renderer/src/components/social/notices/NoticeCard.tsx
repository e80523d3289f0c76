import { memo } from 'react';
import type { Notice } from '../../../store/others/notice';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { fmtInstant } from '../cheers/times';
import { DuoAnswer } from './DuoAnswer';
import { actsOf, type Way } from './kinds';
import { NoticeLine } from './NoticeLine';
import { NoticeSign } from './NoticeSign';
import { useFeedTime, When } from './When';

interface NoticeCardProps {
  notice: Notice;
  go: (way: Way) => void;
}

/** One notice of the service. A feed has hundreds: it is drawn anew only when it changes. */
export const NoticeCard = memo(function NoticeCard({ notice, go }: NoticeCardProps) {
  const t = useT();
  const { type, at, read } = notice;
  const acts = actsOf(notice);
  return (
    <li className={read ? 'is-read' : 'is-new'}>
      <NoticeSign notice={notice} />
      <div>
        <p>
          <NoticeLine notice={notice} />
        </p>
        {type === 'self_report_expiry' && <Expiry notice={notice} />}
        {type === 'coop_duo_request' && <DuoAnswer notice={notice} />}
        {acts.length > 0 && (
          <footer>
            {acts.map(({ label, way }) => (
              <Button key={label} size="sm" onClick={() => go(way)}>
                {t(label)}
              </Button>
            ))}
          </footer>
        )}
      </div>
      <When at={at} />
    </li>
  );
});

const MINUTES_30 = 30 * 60_000;

/** Until when focus can be given to a group; older services do not say. */
function Expiry({ notice: { at, data } }: { notice: Notice }) {
  const t = useT();
  const told = typeof data.expiresAt === 'string' ? Date.parse(data.expiresAt) : Number.NaN;
  const ends = Number.isNaN(told) ? Date.parse(at) + MINUTES_30 : told;
  const over = useFeedTime(({ now }) => ends <= now);
  const when = fmtInstant(new Date(ends).toISOString());
  return (
    <small className={over ? 'text-warning' : undefined}>
      {t(over ? 'notif.selfReportExpired' : 'notif.selfReportExpiresAt', { when })}
    </small>
  );
}
