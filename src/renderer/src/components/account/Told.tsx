import type { ReactNode } from 'react';
import { Icon } from '../kit/Icon';

interface ToldProps {
  children: ReactNode;
  /** The action against it. Without one, the message is only a word in passing. */
  action?: ReactNode;
}

/** Something that the user should know before they go on with a form. */
export const Told = ({ children, action }: ToldProps) => (
  <div className="told" role="status">
    {!action && <Icon name="info" size={14} />}
    <p className={action ? undefined : 'text-xs'}>{children}</p>
    {action}
  </div>
);
