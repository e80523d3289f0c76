export interface ColorScheme {
  /** The body's light, its shade, and the soft disc behind it; the last stands for the whole where one colour must. */
  top: string;
  bottom: string;
  glow: string;
}

export interface BlobColor {
  id: string;
  scheme: ColorScheme;
}

const color = (id: string, top: string, bottom: string, glow = top): BlobColor => ({
  id,
  scheme: { top, bottom, glow },
});

const VIOLET = color('violet', '#7c83ff', '#5a61e0');

export const BLOB_COLORS: readonly BlobColor[] = [
  VIOLET,
  color('ocean', '#38bdf8', '#0284c7'),
  color('sky', '#7dd3fc', '#0ea5e9'),
  color('mint', '#5eead4', '#14b8a6', '#2dd4bf'),
  color('sage', '#86efac', '#22c55e'),
  color('lime', '#a3e635', '#65a30d'),
  color('amber', '#fbbf24', '#f59e0b'),
  color('peach', '#fed7aa', '#fb923c'),
  color('coral', '#fca5a5', '#dc2626'),
  color('rose', '#fb7185', '#e11d48'),
  color('bubblegum', '#f0abfc', '#c026d3'),
  color('lavender', '#c4b5fd', '#8b5cf6'),
  color('sunset', '#fda4af', '#f97316'),
  color('forest', '#4ade80', '#15803d'),
  color('midnight', '#818cf8', '#1e3a8a'),
  color('slate', '#94a3b8', '#475569'),
  color('turquoise', '#67e8f9', '#0891b2', '#22d3ee'),
  color('grape', '#c084fc', '#7e22ce', '#a855f7'),
  color('flamingo', '#fda4c4', '#db2777', '#fb6f92'),
  color('cherry', '#ff8fa3', '#e11d48', '#ff5d73'),
  color('tangerine', '#ffc078', '#ea580c', '#ff9f43'),
  color('chocolate', '#c8956b', '#7c4a24', '#b06a43'),
  color('cream', '#faf3e0', '#d9c08a', '#f0dcae'),
  color('onyx', '#6b7280', '#1f2937', '#4b5563'),
];

/** Further colours that stored looks of the plus skin may hold; none is offered any more. */
const PLUS_COLORS: readonly { id: string; hex: string }[] = [
  { id: 'purple', hex: '#9d57e2' },
  { id: 'blue-light', hex: '#6db5f5' },
  { id: 'blue-dark', hex: '#3f6fd6' },
  { id: 'green', hex: '#22c55e' },
  { id: 'green-emerald', hex: '#10b981' },
  { id: 'green-lime', hex: '#84cc16' },
  { id: 'yellow', hex: '#f5c518' },
  { id: 'red', hex: '#ef4444' },
  { id: 'pink', hex: '#ec4899' },
  { id: 'brown', hex: '#9a6a44' },
  { id: 'beige', hex: '#e0cda0' },
  { id: 'white', hex: '#e9e9ec' },
  { id: 'black', hex: '#3a3a3a' },
];

/** An unknown colour is violet. */
export const colorScheme = (id: string): ColorScheme => (BLOB_COLORS.find((known) => known.id === id) ?? VIOLET).scheme;

/** The one colour of the plus skin's body. */
export const plusColorHex = (id: string): string =>
  BLOB_COLORS.find((known) => known.id === id)?.scheme.glow ??
  PLUS_COLORS.find((known) => known.id === id)?.hex ??
  VIOLET.scheme.glow;
