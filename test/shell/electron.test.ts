import { tryContract } from './contract';

// Electron itself is only where somebody has started the program with it.
tryContract('electron');
tryContract('a stand-in of electron');
