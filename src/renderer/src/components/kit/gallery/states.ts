const STATES = { ':hover': '.is-hover', ':focus-visible': '.is-focus', ':focus-within': '.is-focus' };

/** Lets `is-hover` and `is-focus` show at rest how a piece looks under the pointer and with the keyboard on it. */
export function showStates(): void {
  for (const sheet of document.styleSheets) repeat(sheet);
}

function repeat(group: CSSStyleSheet | CSSGroupingRule): void {
  for (let at = group.cssRules.length - 1; at >= 0; at--) {
    const rule = group.cssRules[at];
    if (rule instanceof CSSGroupingRule) repeat(rule);
    if (!(rule instanceof CSSStyleRule)) continue;
    for (const [state, name] of Object.entries(STATES)) {
      if (!rule.selectorText.includes(state)) continue;
      group.insertRule(rule.cssText.replace(rule.selectorText, rule.selectorText.replaceAll(state, name)), at + 1);
    }
  }
}
