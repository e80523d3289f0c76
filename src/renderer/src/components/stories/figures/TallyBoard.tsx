/*
 * Shows three counts as buttons and, below them, the notes of the one that is pressed. The chosen
 * entry of `TALLY` is the only state: its key picks the texts and its accent tints the notes.
 */
import { type CSSProperties, useState } from 'react';
import { useT } from '../../../useT';

const TALLY = [
  { key: 'additions', count: '58', accent: '#2dd4bf' },
  { key: 'changes', count: '71', accent: '#818cf8' },
  { key: 'fixes', count: '128', accent: '#fbbf24' },
] as const;
/**
 * Each number is the end of a translation key, so every key in `TALLY` needs a text for all seven.
 */
const NOTES = [1, 2, 3, 4, 5, 6, 7] as const;

/** How much a release has brought, and what of it stands out. */
export function TallyBoard() {
  const t = useT();
  // Holds the entry itself, not a copy, because `tab === shown` compares by identity to find the
  // pressed button.
  const [shown, setShown] = useState<(typeof TALLY)[number]>(TALLY[0]);
  const { key } = shown;
  const tint = (accent: string) => ({ '--accent': accent }) as CSSProperties;
  return (
    <div className="figure-tally">
      <div>
        {TALLY.map((tab) => (
          <button
            key={tab.key}
            type="button"
            aria-pressed={tab === shown}
            style={tint(tab.accent)}
            onClick={() => setShown(tab)}
          >
            <i className="figure-mark" />
            <b className="figure-count num">{tab.count}</b>
            <span className="figure-what">{t(`stories.v0240.tally.tab.${tab.key}`)}</span>
          </button>
        ))}
      </div>
      <div className="figure-notes" style={tint(shown.accent)}>
        <b>{t(`stories.v0240.tally.notable.${key}`)}</b>
        <ul>
          {NOTES.map((n) => (
            <li key={n}>{t(`stories.v0240.tally.note.${key}.${n}`)}</li>
          ))}
        </ul>
      </div>
    </div>
  );
}
