import { installBreadcrumbs } from './breadcrumbs';
import { installHtmlLang } from './htmlLang';

/** Both stay for the life of the page. */
export async function followStore(): Promise<void> {
  const { useTovrin } = await import('../store/index');
  // The scripts of a test profile read and change the store directly.
  if (window.__tovrinQa) window.useTovrin = useTovrin;
  installBreadcrumbs(useTovrin);
  installHtmlLang(useTovrin);
}
