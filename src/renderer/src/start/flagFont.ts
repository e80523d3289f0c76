import flags from '../assets/fonts/TwemojiCountryFlags.woff2';

/** The letters that flags are spelled with, the black flag, and the tags that make it England's, Scotland's or Wales's. */
const FLAG_CHARACTERS = 'U+1F1E6-1F1FF, U+1F3F4, U+E0062-E007F';

/**
 * Windows has emoji but no flags. To find that out costs a first frame some time, and flags come later than that; the
 * file itself is only fetched once a flag is shown.
 */
export function installFlagFont(): void {
  requestIdleCallback(() => {
    if (!drawsInColour('😊') || drawsInColour('🇨🇭')) return;
    document.fonts.add(new FontFace('Twemoji Country Flags', `url("${flags}")`, { unicodeRange: FLAG_CHARACTERS }));
  });
}

/** A text that is no emoji is drawn as black letters. */
function drawsInColour(emoji: string): boolean {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 20;
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!context) return false;
  context.font = '16px "Apple Color Emoji", "Segoe UI Emoji", "Noto Color Emoji", sans-serif';
  context.fillText(emoji, 0, 16);
  const { data } = context.getImageData(0, 0, 20, 20);
  return data.some((value, index) => index % 4 !== 3 && value > 0);
}
