/** A piece of a page, in which nothing that somebody has said is taken for markup. */
export interface Html {
  text: string;
}
type Piece = string | number | Html | readonly Html[];

const written = (piece: Piece): string => {
  if (typeof piece === 'object') return 'text' in piece ? piece.text : piece.map(written).join('');
  return String(piece).replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
};

export const html = ({ raw }: TemplateStringsArray, ...pieces: Piece[]): Html => ({
  text: String.raw({ raw }, ...pieces.map(written)),
});

/** It as an answer of the service. */
export const pageOf = (title: string, body: Html) => ({
  status: 200,
  body: new TextEncoder().encode(html`<!doctype html><title>${title}</title><h1>${title}</h1>${body}`.text),
  headers: { 'content-type': 'text/html; charset=utf-8' },
});
