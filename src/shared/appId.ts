/**
 * The program's name for the systems that it is installed on: Windows groups its windows and notifies by it, macOS
 * keeps its secrets under it. Users would lose all that with another one, so it never changes.
 */
export const APP_ID = 'app.tovrin.desktop';
