import { Menu, type MenuItemConstructorOptions } from 'electron';
import type { MenuItem } from '../contract';

export const buildMenu = (items: MenuItem[]): Menu => Menu.buildFromTemplate(items.map(template));

function template({ label, role, checked, shortcut, items, ...item }: MenuItem): MenuItemConstructorOptions {
  if (role === 'separator') return { type: 'separator' };
  return {
    ...item,
    // A single ampersand would underline the letter after it.
    ...(label !== undefined && { label: label.replaceAll('&', '&&') }),
    ...(role && { role: role as MenuItemConstructorOptions['role'] }),
    ...(checked !== undefined && { type: 'checkbox', checked }),
    ...(shortcut && { accelerator: shortcut }),
    ...(items && { submenu: items.map(template) }),
  };
}
