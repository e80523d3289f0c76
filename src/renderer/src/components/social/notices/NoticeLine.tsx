import type { Notice } from '../../../store/others/notice';
import { useT } from '../../../useT';
import { PrivateLine } from '../../kit/Private';
import { isPrivate, noticeText } from './kinds';

/** The text of a notice. On air, names of others and subjects of mails are hidden until the user wants to see them. */
export function NoticeLine({ notice, className }: { notice: Notice; className?: string }) {
  const t = useT();
  return isPrivate(notice) ? (
    <PrivateLine className={className} render={(p) => noticeText(t, notice, p)} />
  ) : (
    <span className={className}>{noticeText(t, notice)}</span>
  );
}
