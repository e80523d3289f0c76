/** Everything that must hold before a change lands: types, format, lint and imports, then the tests. */
import { findBrowser, must, setUp } from './setup.mjs';

setUp();
if (!findBrowser()) {
  console.error('The tests need Chrome, Edge or Chromium. Install one, or name it in TOVRIN_CHROMIUM.');
  process.exit(1);
}
must('npx', ['tsc', '--noEmit', '-p', '.']);
must('npx', ['biome', 'ci', '--error-on-warnings']);
must('node', ['scripts/build.mjs']);
must('npx', ['vitest', 'run', ...process.argv.slice(2)]);
