/** The colours that a group's icon can have, in the order in which they are offered. */
export const GROUP_COLORS = [
  { id: 'red', hex: '#f87171' },
  { id: 'crimson', hex: '#e11d48' },
  { id: 'coral', hex: '#f97316' },
  { id: 'orange', hex: '#fb923c' },
  { id: 'amber', hex: '#fbbf24' },
  { id: 'gold', hex: '#eab308' },
  { id: 'yellow', hex: '#facc15' },
  { id: 'lime', hex: '#a3e635' },
  { id: 'green', hex: '#4ade80' },
  { id: 'mint', hex: '#6ee7b7' },
  { id: 'emerald', hex: '#34d399' },
  { id: 'teal', hex: '#2dd4bf' },
  { id: 'aqua', hex: '#5eead4' },
  { id: 'cyan', hex: '#22d3ee' },
  { id: 'sky', hex: '#38bdf8' },
  { id: 'blue', hex: '#60a5fa' },
  { id: 'indigo', hex: '#818cf8' },
  { id: 'violet', hex: '#a78bfa' },
  { id: 'purple', hex: '#c084fc' },
  { id: 'lavender', hex: '#d8b4fe' },
  { id: 'fuchsia', hex: '#e879f9' },
  { id: 'pink', hex: '#f472b6' },
  { id: 'rose', hex: '#fb7185' },
  { id: 'slate', hex: '#94a3b8' },
] as const;

/** The first for a group that has none, or one that nobody knows. */
export const groupColorHex = (id: string | undefined): string =>
  (GROUP_COLORS.find((color) => color.id === id) ?? GROUP_COLORS[0]).hex;
