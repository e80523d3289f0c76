import type { ReactNode } from 'react';
import { useT } from '../../../useT';
import { Icon } from '../../kit/Icon';
import { IconButton } from '../../kit/IconButton';
import { useTip } from '../../kit/Tip';
import { useKeptFocus } from '../../kit/useKeptFocus';

/** The facts of the account: a list of terms, each with its details beside it. */
export const DescriptionList = ({ children }: { children: ReactNode }) => <dl className="facts">{children}</dl>;

interface DescriptionRowProps {
  /** Another value means that the row shows other controls. */
  state?: string;
  /** A line parts it from what stands above. */
  apart?: boolean;
  children: ReactNode;
}

/** A term with its details. A user who changes something there with the keyboard stays there. */
export function DescriptionRow({ state, apart, children }: DescriptionRowProps) {
  const kept = useKeptFocus(state);
  return (
    <div className={apart ? 'is-apart' : ''} {...kept}>
      {children}
    </div>
  );
}

export const DescriptionTerm = ({ children }: { children: ReactNode }) => <dt>{children}</dt>;

interface DescriptionDetailsProps {
  children: ReactNode;
  /** The pencil at the end. */
  edit?: { label: string; onClick: () => void; open?: boolean };
}

export const DescriptionDetails = ({ children, edit }: DescriptionDetailsProps) => (
  <dd>
    {children}
    {edit && (
      <IconButton
        label={edit.label}
        className="pencil"
        aria-expanded={edit.open}
        onClick={() => edit.onClick()}
        data-next
      >
        <Icon name="edit" size={14} />
      </IconButton>
    )}
  </dd>
);

export function StateBadge({ on }: { on: boolean }) {
  const t = useT();
  return (
    <span className={`chip ${on ? 'is-accent' : ''}`}>
      {on && <i className="dot" />}
      <span>{t(on ? 'account.badge.on' : 'account.badge.off')}</span>
    </span>
  );
}

/** A "?" that explains the word before it, in a tooltip. */
export function InfoTip({ text }: { text: string }) {
  const { bind, card } = useTip(text);
  return (
    <>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard reads the explanation too. */}
      <span className="info-tip" role="img" aria-label={text} tabIndex={0} {...bind}>
        ?
      </span>
      {card}
    </>
  );
}

interface SecurityBoxProps {
  title: string;
  subtitle?: string;
  onClose: () => void;
  children: ReactNode;
}

/** The part that unfolds under a row: a ground from edge to edge of the card. */
export function SecurityBox({ title, subtitle, onClose, children }: SecurityBoxProps) {
  const t = useT();
  return (
    <section className="security-box" aria-label={title}>
      <header>
        <div>
          <h4>{title}</h4>
          {subtitle && <p className="text-muted text-xs">{subtitle}</p>}
        </div>
        <IconButton label={t('account.name.cancel')} className="small" onClick={() => onClose()}>
          <Icon name="close" size={14} />
        </IconButton>
      </header>
      {children}
    </section>
  );
}
