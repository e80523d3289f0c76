import { installBreadcrumbs } from './breadcrumbs';
import { installHtmlLang } from './htmlLang';

/** Both stay for the life of the page. */
export async function followStore(): Promise<void> {
  const { useTovrin } = await import('../store/index');
  installBreadcrumbs(useTovrin);
  installHtmlLang(useTovrin);
}
