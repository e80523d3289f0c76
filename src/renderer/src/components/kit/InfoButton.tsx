import { useState } from 'react';
import { CloseButton } from './CloseButton';
import { Icon } from './Icon';
import { IconButton } from './IconButton';
import type { IconName } from './icons';
import { OriginDialog } from './OriginDialog';

interface InfoSection {
  title?: string;
  /** Before the title; without one it has no place. */
  icon?: IconName;
  paragraphs: readonly string[];
}

interface InfoBodyProps {
  paragraphs: readonly string[];
  sections?: readonly InfoSection[];
}

interface InfoButtonProps extends InfoBodyProps {
  title: string;
  wide?: boolean;
  /** The button's name and tooltip. */
  label: string;
}

/** The "?" beside a title, which opens an explanation. */
export function InfoButton({ title, paragraphs, sections, wide, label }: InfoButtonProps) {
  const [open, setOpen] = useState(false);
  return (
    <>
      <IconButton label={label} className="round small text-xs" onClick={() => setOpen(true)}>
        ?
      </IconButton>
      {open && (
        <OriginDialog
          onClose={() => setOpen(false)}
          z={70}
          ariaLabel={title}
          className={`max-h-[85vh] ${wide ? 'max-w-[32rem]' : 'max-w-[28rem]'}`}
        >
          {(close) => (
            <>
              <header>
                <h2>{title}</h2>
                <CloseButton onClick={close} />
              </header>
              <InfoBody paragraphs={paragraphs} sections={sections} />
            </>
          )}
        </OriginDialog>
      )}
    </>
  );
}

export function InfoBody({ paragraphs, sections = [] }: InfoBodyProps) {
  return (
    <div className="info">
      {texts(paragraphs)}
      {sections.map(({ title, icon, paragraphs }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: an explanation does not change while it is read.
        <section key={index} data-info-section={title ? true : undefined}>
          {title && (
            <h3>
              {icon && <Icon name={icon} size={16} />}
              {title}
            </h3>
          )}
          {texts(paragraphs)}
        </section>
      ))}
    </div>
  );
}

const texts = (paragraphs: readonly string[]) => paragraphs.map((text) => <p key={text}>{text}</p>);
