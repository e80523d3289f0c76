import { createRoot } from 'react-dom/client';
import { PetSnapshot } from '../components/pet/PetSnapshot';

export function drawPetIcon(): void {
  const root = document.getElementById('root');
  if (root) createRoot(root).render(<PetSnapshot />);
}
