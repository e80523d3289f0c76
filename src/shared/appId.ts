/**
 * The program's name for the systems that it is installed on: Windows groups its windows and notifies by it, macOS
 * keeps its secrets under it. Users would lose all that with another one, so it never changes.
 */
export const APP_ID = 'app.tovrin.desktop';

/**
 * By this id Windows finds the program when one of its notifications is clicked. The uninstaller deletes what it is
 * registered under.
 */
export const NOTIFIER_ID = '{2E2ED4CD-DB53-4F37-9137-BFCA8676A434}';
