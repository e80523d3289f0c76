import { createRoot } from 'react-dom/client';
import { App } from '../components/App';
import { RootErrorBoundary } from './RootErrorBoundary';

export function drawPage(): void {
  const root = document.getElementById('root');
  if (!root) throw new Error('The page has no root element');
  createRoot(root).render(
    <RootErrorBoundary>
      <App />
    </RootErrorBoundary>,
  );
}
