import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { findBrowser } from './scripts/setup.mjs';
import { texts } from './scripts/texts.mjs';

/** How long a test waits for what must happen, by `vi.waitFor`, `expect.poll` and their like: only a fault takes so long. */
const PATIENCE_MS = 20_000;
/** However busy the machine is. */
const TEST_MS = 120_000;
/** Where the user of these tests lives, wherever they run. */
const TIME_ZONE = 'UTC';
/** Whole programs go by the real clock. Their user lives where it is noon, as tests of today would not outlast a midnight. */
const west = new Date().getUTCHours() - 12;
const NOON = `Etc/GMT${west < 0 ? west : `+${west}`}`;

const patient = {
  provide: { patience: PATIENCE_MS },
  expect: { poll: { timeout: PATIENCE_MS } },
  testTimeout: TEST_MS,
  hookTimeout: TEST_MS,
  setupFiles: ['test/support/patience.ts'],
};

const { platform } = process;
/** The host on plain Chromium is for Linux, and with it most tests of the whole program. Windows packs nothing for a Mac. */
const leftOut = [
  ...(platform === 'linux' ? [] : ['src/shell/chromium/**', 'test/app/**', 'test/shell/chromium.test.ts']),
  ...(platform === 'win32' ? ['test/shell/packed.test.ts'] : []),
];
if (leftOut.length > 0) console.log(`Left out, as they cannot run on this system: ${leftOut.join(', ')}`);

/** Three kinds of test: plain code on Node, components in a real browser (`*.browser.test.tsx`), the whole program. */
export default defineConfig({
  test: {
    projects: [
      {
        plugins: [texts()],
        test: {
          name: 'code',
          include: ['{src,test,scripts}/**/*.test.ts'],
          exclude: ['test/app/**', 'test/shell/**', '**/*.browser.test.*', ...leftOut],
          environment: 'node',
          env: { TZ: TIME_ZONE },
          ...patient,
          unstubEnvs: true,
          restoreMocks: true,
        },
      },
      {
        plugins: [react(), tailwindcss(), texts()],
        // Found only while the tests run, a library would reload the page in the middle of them.
        optimizeDeps: {
          include: [
            'react-dom/client',
            'react/jsx-dev-runtime',
            'zustand',
            'vitest-browser-react',
            'lottie-web/build/player/lottie_light',
          ],
        },
        test: {
          name: 'components',
          include: ['src/renderer/**/*.browser.test.{ts,tsx}'],
          ...patient,
          setupFiles: [...patient.setupFiles, 'src/renderer/src/testing/setup.ts'],
          // A busy machine can make the browser late; a real fault fails again.
          retry: 2,
          restoreMocks: true,
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({
              actionTimeout: PATIENCE_MS,
              contextOptions: { timezoneId: TIME_ZONE },
              launchOptions: {
                executablePath: findBrowser() ?? undefined,
                args: [
                  '--disable-background-networking',
                  '--disable-component-update',
                  '--disable-sync',
                  '--autoplay-policy=no-user-gesture-required',
                ],
              },
            }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        test: {
          name: 'program',
          include: ['test/{app,shell}/**/*.test.ts'],
          exclude: leftOut,
          environment: 'node',
          env: { TZ: NOON },
          ...patient,
          retry: 2,
          maxWorkers: 4,
          // Projects with other numbers of workers cannot run side by side.
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
});
