/**
 * A part of a line that is typed. Marked parts light up after the line, one after the other, underlined by a stroke.
 */
export type LineToken = { text: string; mark: false } | { text: string; mark: true; order: number; stroke: string };

export interface IntroLine {
  /** Without the asterisks. */
  plain: string;
  tokens: readonly LineToken[];
  markCount: number;
}

/** Words between asterisks are marked; a lone asterisk is one. */
export function parseIntroLine(text: string, nextStroke: () => string): IntroLine {
  let markCount = 0;
  const tokens = text
    .split(/(\*[^*]+\*)/)
    .filter(Boolean)
    .map((piece): LineToken => {
      const isMarked = piece.length > 2 && piece.startsWith('*') && piece.endsWith('*');
      if (!isMarked) return { text: piece, mark: false };
      return { text: piece.slice(1, -1), mark: true, order: markCount++, stroke: nextStroke() };
    });
  return { plain: tokens.map((token) => token.text).join(''), tokens, markCount };
}

export interface Piece {
  token: LineToken;
  shown: string;
  hidden: string;
  /** The caret stands before what is hidden. */
  cursor: boolean;
}

export function typedPieces(tokens: readonly LineToken[], typed: number): Piece[] {
  let left = Math.max(0, typed);
  let hasCursor = false;
  return tokens.map((token) => {
    const length = Math.min(left, token.text.length);
    left -= length;
    const hidden = token.text.slice(length);
    const cursor = !hasCursor && hidden !== '';
    hasCursor ||= cursor;
    return { token, shown: token.text.slice(0, length), hidden, cursor };
  });
}
