import type { DeskAct, DeskView, MenuPlace, MenuView, Switch } from './deskView';

type Child = Node | string;

function h<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  properties: Partial<HTMLElementTagNameMap[K]> = {},
  ...children: Child[]
): HTMLElementTagNameMap[K] {
  const element = Object.assign(document.createElement(tag), properties);
  element.append(...children);
  return element;
}

const act = (what: DeskAct) => fetch('desk/act', { method: 'POST', body: JSON.stringify(what) });

const button = (label: Child, what: DeskAct, properties: Partial<HTMLButtonElement> = {}) =>
  h('button', { ...properties, onclick: () => act(what) }, label);

const row = (...children: Child[]) => h('div', { className: 'row' }, ...children);

/** A line to type into, with what happens to it. */
function form(label: string, start: string, submit: string, done: (text: string) => DeskAct, ...more: Child[]) {
  const input = h('input', { type: 'text', ariaLabel: label, value: start, placeholder: label });
  const onsubmit = (event: Event) => {
    event.preventDefault();
    act(done(input.value));
  };
  return h('form', { className: 'row', onsubmit }, input, h('button', {}, submit), ...more);
}

const menu = (items: MenuView[], from: MenuPlace, way: string[] = []): Child =>
  h(
    'ul',
    {},
    ...items.map(({ label, enabled, checked, shortcut, items: inner }) => {
      if (!label) return h('li', {}, h('hr'));
      const item = [...way, label];
      if (inner) return h('li', {}, h('span', { className: 'quiet' }, label), menu(inner, from, item));
      const text = `${checked ? '✓ ' : ''}${label}${shortcut ? ` (${shortcut})` : ''}`;
      return h('li', {}, button(text, { do: 'choose', from, item }, { disabled: !enabled }));
    }),
  );

const SWITCHES: Record<Switch, string> = {
  dark: 'Dark colours',
  online: 'Online',
  opensAtLogin: 'Tovrin opens at log-in',
};

const sections: { title: string; wanted?: boolean; of(view: DeskView): unknown; draw(view: DeskView): Child[] }[] = [
  {
    title: 'Questions',
    wanted: true,
    of: ({ boxes }) => boxes,
    draw: ({ boxes }) =>
      boxes.map(({ id, title, message, detail, buttons }) =>
        h(
          'article',
          {},
          h('p', {}, h('strong', {}, title)),
          ...(message === title ? [] : [h('p', {}, message)]),
          h('p', { className: 'quiet' }, detail ?? ''),
          row(
            ...buttons.map((label, index) => button(label, { do: 'answer', id, button: index })),
            button('Close', { do: 'answer', id }, { className: 'quiet' }),
          ),
        ),
      ),
  },
  {
    title: 'Files',
    wanted: true,
    of: ({ files }) => files,
    draw: ({ files }) =>
      files.map(({ id, title, path, button, saves, filters }) =>
        h(
          'article',
          {},
          h('p', {}, h('strong', {}, title)),
          h('p', { className: 'quiet' }, filters.map(({ name, extensions }) => `${name} (${extensions})`).join(', ')),
          form(
            'Path of the file',
            path ?? '',
            button ?? (saves ? 'Save' : 'Open'),
            (typed) => ({ do: 'file', id, path: typed }),
            h('button', { type: 'button', onclick: () => act({ do: 'file', id }) }, 'Cancel'),
          ),
        ),
      ),
  },
  {
    title: 'Menu of the right click',
    wanted: true,
    of: ({ popUp }) => popUp,
    draw: ({ popUp }) => (popUp.length ? [menu(popUp, 'popUp')] : []),
  },
  {
    title: 'Notifications',
    of: ({ notifications }) => notifications,
    draw: ({ notifications }) =>
      notifications.map(({ id, title, body, actions }) =>
        h(
          'article',
          {},
          h('p', {}, h('strong', {}, title)),
          h('p', {}, body),
          row(
            button('Click', { do: 'notification', id, part: 'body' }),
            ...actions.map((label, index) => button(label, { do: 'notification', id, part: index })),
            button('Close', { do: 'notification', id, part: 'close' }, { className: 'quiet' }),
          ),
        ),
      ),
  },
  {
    title: 'Tray',
    of: ({ tray }) => tray,
    draw: ({ tray }) =>
      tray
        ? [
            row(
              button(h('img', { src: tray.icon, alt: 'Tray icon' }), { do: 'tray' }, { title: tray.tooltip }),
              tray.tooltip,
            ),
            menu(tray.menu, 'tray'),
          ]
        : [],
  },
  {
    title: 'Application menu',
    of: (view) => view.menu,
    draw: (view) => (view.menu.length ? [menu(view.menu, 'menu')] : []),
  },
  {
    title: 'System',
    of: ({ switches, appIcon }) => [switches, appIcon],
    draw: ({ switches, appIcon }) => [
      ...(Object.keys(SWITCHES) as Switch[]).map((which) => {
        const onchange = () => act({ do: 'switch', which, on: !switches[which] });
        const box = h('input', { type: 'checkbox', checked: switches[which], onchange });
        return h('label', { className: 'row' }, box, SWITCHES[which]);
      }),
      h('p'),
      row(
        ...(['suspend', 'resume', 'unlock', 'shutdown'] as const).map((event) =>
          button(`${event[0]?.toUpperCase()}${event.slice(1)}`, { do: 'power', event }),
        ),
      ),
      h('p'),
      row(button(appIcon ? h('img', { src: appIcon, alt: 'Program icon' }) : 'Program icon', { do: 'activate' })),
      h('p'),
      form('tovrin://…', '', 'Open link', (address) => ({ do: 'link', address })),
    ],
  },
  {
    title: 'Opened in other programs',
    of: ({ opened }) => opened,
    draw: ({ opened }) => [
      h('ul', {}, ...opened.map((what) => h('li', {}, /^https?:/i.test(what) ? h('a', { href: what }, what) : what))),
    ],
  },
];

const drawn = sections.map(({ title, wanted }) => {
  const element = h('section', { className: wanted ? 'wanted' : '', ariaLabel: title });
  document.querySelector('main')?.append(element);
  return { element, shows: '' };
});

new EventSource('desk/events').onmessage = ({ data }) => {
  const view = JSON.parse(data) as DeskView;
  sections.forEach(({ title, of, draw }, index) => {
    const section = drawn[index];
    const shows = JSON.stringify(of(view));
    // A section that has not changed stays as it is: somebody may be typing there.
    if (!section || section.shows === shows) return;
    section.shows = shows;
    const content = draw(view);
    section.element.replaceChildren(h('h2', {}, title), ...content);
    section.element.hidden = content.length === 0;
  });
};
