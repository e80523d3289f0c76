// The bridge is there before the page's first line.
window.found = ['api', '__tovrinQa', 'startup', 'crashReporter'].filter((name) => name in window);
