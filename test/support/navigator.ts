/** The store asks for the system's language as soon as it is loaded; Node has no navigator before version 21. */
Object.defineProperty(globalThis, 'navigator', { value: { language: 'en' }, configurable: true, writable: true });
