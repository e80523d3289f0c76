import { installBreadcrumbs } from './breadcrumbs';
import { installHtmlLang } from './htmlLang';

/** Both stay for the life of the page. */
export async function followStore(): Promise<void> {
  const { useTovrin } = await import('../store/index');
  // Scripts of a test profile reach what no page offers yet.
  if (window.__tovrinQa) window.useTovrin = useTovrin;
  installBreadcrumbs(useTovrin);
  installHtmlLang(useTovrin);
}
