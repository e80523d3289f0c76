/*
 * Draws a small round "?" button and, while its own `open` state is true, a dialog with the
 * explanation. The props pass down in stages: the button keeps `label`, the dialog takes the
 * title, width and close callback, and the body lays out the paragraphs, the note and then the
 * sections.
 */
import { useState } from 'react';
import { Icon } from './Icon';
import { IconButton } from './IconButton';
import type { IconName } from './icons';
import { OriginDialog } from './OriginDialog';
import { useModalGuard } from './useModalGuard';

interface InfoSection {
  title?: string;
  /** Before the title; without one it has no place. */
  icon?: IconName;
  paragraphs: readonly string[];
}

interface InfoBodyProps {
  paragraphs: readonly string[];
  /** A last, quiet remark. */
  note?: string;
  sections?: readonly InfoSection[];
}

interface InfoDialogProps extends InfoBodyProps {
  title: string;
  wide?: boolean;
}

/** The "?" beside a title, which opens an explanation. `label` is the button's name and tooltip. */
export function InfoButton({ label, ...info }: InfoDialogProps & { label: string }) {
  const [open, setOpen] = useState(false);
  return (
    <>
      <IconButton label={label} className="round small text-xs" onClick={() => setOpen(true)}>
        ?
      </IconButton>
      {open && <InfoDialog {...info} onClose={() => setOpen(false)} />}
    </>
  );
}

/**
 * Mounted only while open, so `useModalGuard` is in force exactly as long as the dialog is there
 * and needs no flag.
 */
function InfoDialog({ title, wide, onClose, ...body }: InfoDialogProps & { onClose: () => void }) {
  useModalGuard();
  return (
    <OriginDialog
      onClose={onClose}
      z={70}
      title={title}
      className={`max-h-[85vh] ${wide ? 'max-w-[32rem]' : 'max-w-[28rem]'}`}
    >
      <InfoBody {...body} />
    </OriginDialog>
  );
}

/**
 * Without `sections` the empty default makes the loop draw nothing.
 */
function InfoBody({ paragraphs, note, sections = [] }: InfoBodyProps) {
  return (
    <div className="info">
      {texts(paragraphs)}
      {note && <p className="muted">{note}</p>}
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

/**
 * The text itself is the key, so two equal paragraphs in one list would clash.
 */
const texts = (paragraphs: readonly string[]) => paragraphs.map((text) => <p key={text}>{text}</p>);
