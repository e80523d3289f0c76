import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { texts } from './scripts/texts.mjs';

export default defineConfig({
  root: 'src/renderer',
  base: './',
  plugins: [react(), tailwindcss(), texts()],
  build: {
    outDir: '../../out/pages',
    emptyOutDir: true,
    target: 'chrome120',
    // Inlined assets would make every start load what few pages need.
    assetsInlineLimit: 2048,
    // Who starts the program wants no advice on how it is built.
    rolldownOptions: { checks: { bundlerTimings: false } },
  },
});
