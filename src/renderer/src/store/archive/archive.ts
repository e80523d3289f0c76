import { MAX_DOCS, MAX_SRC, type StoryDoc, type StoryElement } from '../../../../shared/stories/document';
import { headOf, type StoryHead } from '../../../../shared/stories/seen';
import { STORIES } from './builtIn';

/**
 * The stories that can be played: those of this version, and of every version before it that this computer has had. Only
 * their heads stay in the page, as a story may hold large pictures.
 */

/** The bytes of a picture that can be kept. */
const MAX_PICTURE = 1_100_000;

/** A picture as it is kept. */
function checked(url: string): string {
  if (!url.startsWith('data:image/') || url.length > MAX_SRC) throw new Error('A picture of a story cannot be kept');
  return url;
}

async function asDataUrl(src: string): Promise<string> {
  if (src.startsWith('data:image/')) return checked(src);
  const answer = await fetch(src);
  const picture = await answer.blob();
  if (!answer.ok || picture.size > MAX_PICTURE) throw new Error('A picture of a story cannot be had, or is too large');
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(picture);
  }).then((url) => checked(String(url)));
}

/** The story with its pictures in it. Fails when one of them cannot be had. */
async function inlineImages(story: StoryDoc): Promise<StoryDoc> {
  const inlined = async (element: StoryElement) =>
    element.type === 'image' ? { ...element, src: await asDataUrl(element.src) } : element;
  const slides = [];
  for (const slide of story.slides) slides.push({ ...slide, elements: await Promise.all(slide.elements.map(inlined)) });
  return { ...story, source: 'local', slides };
}

/** The copies of this start take the place of earlier ones, and go to the end. */
const mergeKept = (stored: readonly StoryDoc[], copies: readonly StoryDoc[]): StoryDoc[] => [
  ...stored.filter(({ id }) => !copies.some((copy) => copy.id === id)),
  ...copies,
];

/** Keeps the stories of this version for the ones after it; answers all that there are. */
export async function keepStories(): Promise<StoryHead[]> {
  const builtIn = STORIES.map(headOf);
  // An archive that cannot be read is not written over.
  const stored = await window.api.storiesKept.read().catch(() => undefined);
  if (!stored) return builtIn;
  const copies: StoryDoc[] = [];
  for (const story of STORIES) {
    if (story.kind !== 'whatsNew') continue;
    const copy = await inlineImages(story).catch(() => undefined);
    if (copy) copies.push(copy);
  }
  // A full archive keeps its oldest.
  const merged = mergeKept(stored, copies).slice(0, MAX_DOCS);
  if (JSON.stringify(merged) !== JSON.stringify(stored))
    await window.api.storiesKept.write(merged).catch(() => undefined);
  return [...builtIn, ...stored.filter(({ id }) => !STORIES.some((story) => story.id === id)).map(headOf)];
}

export async function storyById(id: string): Promise<StoryDoc | undefined> {
  const same = (story: StoryDoc) => story.id === id;
  return STORIES.find(same) ?? (await window.api.storiesKept.read()).find(same);
}
