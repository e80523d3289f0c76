/*
 * Draws the blocks of a mail that `readMailCopy` has made. `MailBlocks` goes through them in
 * order, `Block` picks the element, and texts pass through `Span`, which sets bold, italics and
 * links. Addresses open through `Link` in the browser outside, while a button that leads to the
 * user's devices closes the mail and goes to the program's own page.
 */
import { Fragment, type MouseEvent, type ReactNode } from 'react';
import { useTovrin } from '../../../../store/index';
import { isWebAddress, type MailBlock, type MailSpan, opensDevices, splitAddresses } from './mail';

/** Opens in the user's browser. Any other address does nothing, and does not look as if it did. */
function Link({ href, className, children }: { href: string; className?: string; children: ReactNode }) {
  if (!isWebAddress(href.trim())) return <span className={className}>{children}</span>;
  // Without `preventDefault` the click would also follow the `href` within the program. The middle
  // button raises `auxclick` and not `click`, so both events are bound to this.
  const open = (event: MouseEvent) => {
    event.preventDefault();
    window.api.app.openExternal(href.trim());
  };
  return (
    <a href={href} className={className} onClick={open} onAuxClick={open}>
      {children}
    </a>
  );
}

/** Texts have no ids: they stand where they stand. */
const inOrder = <T,>(items: readonly T[], draw: (item: T) => ReactNode) =>
  // biome-ignore lint/suspicious/noArrayIndexKey: a mail never changes.
  items.map((item, at) => <Fragment key={at}>{draw(item)}</Fragment>);

const linked = (text: string): ReactNode => {
  // Flipped before each piece is drawn, so the first piece is text, the second an address, the
  // third text again. That holds because `splitAddresses` starts with text, an empty one if need
  // be, and `inOrder` draws each piece once, from the front.
  let isAddress = true;
  return inOrder(splitAddresses(text), (piece) => {
    isAddress = !isAddress;
    return isAddress ? <Link href={piece}>{piece}</Link> : piece;
  });
};

function Span({ span: { text, href, b, i } }: { span: MailSpan }) {
  // A span that is a link as a whole is not searched for addresses, since a link within a link is
  // not valid HTML.
  const words = href ? text : linked(text);
  const drawn = b ? <b>{words}</b> : i ? <i>{words}</i> : words;
  return href ? <Link href={href}>{drawn}</Link> : drawn;
}

const spans = (list: readonly MailSpan[]) => inOrder(list, (span) => <Span span={span} />);

function Block({ block, onLeave }: { block: MailBlock; onLeave: () => void }) {
  switch (block.t) {
    case 'heading':
      return <h3>{block.text}</h3>;
    case 'p':
    case 'panel':
    case 'subcopy':
      return <p className={`mail-${block.t}`}>{spans(block.spans)}</p>;
    case 'ul':
    case 'ol': {
      // JSX takes a name with a small first letter for a literal tag, so the variable needs a
      // capital one.
      const List = block.t;
      return (
        <List>
          {inOrder(block.items, (item) => (
            <li>{spans(item)}</li>
          ))}
        </List>
      );
    }
    case 'button':
      return opensDevices(block.href) ? (
        <button
          type="button"
          className="btn btn-main mail-button"
          onClick={() => {
            // The mail is closed first, so that it does not lie over the page that opens.
            onLeave();
            useTovrin.getState().goToPage('settings', { tab: 'devices' });
          }}
        >
          {block.text}
        </button>
      ) : (
        <Link href={block.href} className="btn btn-main mail-button">
          {block.text}
        </Link>
      );
    case 'table':
      return (
        <dl>
          {inOrder(block.rows, ([label, value]) => (
            <div>
              <dt>{label}</dt>
              <dd>{value}</dd>
            </div>
          ))}
        </dl>
      );
    case 'code':
      return <code>{block.text}</code>;
    case 'hr':
      return <hr />;
  }
}

/** The mail, in the order in which it is read. */
export const MailBlocks = ({ blocks, onLeave }: { blocks: readonly MailBlock[]; onLeave: () => void }) =>
  inOrder(blocks, (block) => <Block block={block} onLeave={onLeave} />);
