import type { Watched } from './watched';

/** Keeps the document's language, by which screen readers choose a voice and fonts their shapes, equal to the store's. */
export function installHtmlLang(store: Watched<{ lang: string }>, element = document.documentElement): () => void {
  const follow = ({ lang }: { lang: string }) => {
    if (lang && element.lang !== lang) element.lang = lang;
  };
  follow(store.getState());
  return store.subscribe(follow);
}
