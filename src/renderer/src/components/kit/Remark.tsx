import type { ReactNode } from 'react';
import { Icon } from './Icon';
import type { IconName } from './icons';

const SIGNS = { wrong: 'error', good: 'success', warning: 'warning' } as const satisfies Record<string, IconName>;

interface RemarkProps {
  tone: keyof typeof SIGNS;
  id?: string;
  children: ReactNode;
}

/** A sentence under the field or the form that it speaks of. Screen readers hear it as soon as it is there. */
export const Remark = ({ tone, id, children }: RemarkProps) => (
  <p id={id} className={`remark is-${tone}`} role={tone === 'wrong' ? 'alert' : 'status'}>
    <Icon name={SIGNS[tone]} size={14} />
    <span>{children}</span>
  </p>
);
