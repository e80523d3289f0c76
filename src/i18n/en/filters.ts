export const filters = {
  // Two menus that filter tasks. After a name stands what is chosen: all, none, or a number.
  'filterBar.projects': 'Projects',
  'filterBar.tags': 'Tags',
  'filterBar.all': 'All',
  'filterBar.none': 'None',
  'filterBar.selectAll': 'Select all',
  'filterBar.deselectAll': 'Select none',
  'filterBar.empty': 'Nothing to filter by yet. Create projects or tags first.',
  // A choice among tags: tasks without any.
  'filterBar.nonTagged': 'Non-tagged',
  // A button: takes all filters away.
  'filterBar.reset': 'Clear',
  'filterBar.noMatch': 'No tasks match your filters.',

  // What tasks are sorted by. The button's name is joined: "Sort · Manual".
  'sort.label': 'Sort',
  // In the order in which the user has put them.
  'sort.manual': 'Manual',
  'sort.name': 'Name',
  'sort.priority': 'Priority',
  'sort.subtasks': 'Subtasks',
  'sort.time': 'Total time',
  'sort.asc': 'Ascending',
  'sort.desc': 'Descending',
} as const;
