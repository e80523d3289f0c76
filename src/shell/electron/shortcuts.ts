import type { Input, WebContents } from 'electron';

/** Keys with which developers reload and inspect a page. In an installed program they do nothing. */
export function isDevShortcut({ type, key, code, control, meta, shift, alt }: Partial<Input>): boolean {
  if (type !== 'keyDown') return false;
  if (key === 'F5' || key === 'F12') return true;
  if (!control && !meta) return false;
  return code === 'KeyR' || ((shift || alt) === true && /^Key[IJC]$/.test(code ?? ''));
}

export function blockDevShortcuts(contents: WebContents): void {
  contents.on('before-input-event', (event, input) => {
    if (isDevShortcut(input)) event.preventDefault();
  });
}
