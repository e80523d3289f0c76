import { createRoot } from 'react-dom/client';
import { loadTexts } from '../../../i18n/load';
import { App } from '../components/App';
import { resolveLang } from '../text';
import { RootErrorBoundary } from './RootErrorBoundary';

export function drawPage(): void {
  const root = document.getElementById('root');
  if (!root) throw new Error('The page has no root element');
  // Their file is on its way while the page is laid out.
  void loadTexts(resolveLang(window.startup?.lang));
  createRoot(root).render(
    <RootErrorBoundary>
      <App />
    </RootErrorBoundary>,
  );
}
