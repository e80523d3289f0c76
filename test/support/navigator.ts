/**
 * Globals of a browser that the store needs as soon as it is loaded, and Node does not have: the system's language,
 * which window this is.
 */
const globals = { navigator: { language: 'en' }, location: { search: '?mode=panel' } };
for (const [name, value] of Object.entries(globals)) {
  Object.defineProperty(globalThis, name, { value, configurable: true, writable: true });
}
