export const projects = {
  // A dialog: its title and five paragraphs. "The two numbers" are those of counts.tooltip. The last one is also asked with,
  // below a project that is to be deleted.
  'projects.info.title': 'About projects',
  'projects.info.p1':
    'Projects are buckets for your tasks. Every task sits in exactly one, and anything you don’t file goes into the Default bucket.',
  'projects.info.p2':
    'Type a name below to add one. A name you already have isn’t added twice. You can rename or recolour a project at any time.',
  'projects.info.p3':
    "The Default project is permanent: you can rename and recolour it like any other, but you can't delete or archive it.",
  'projects.info.p4':
    'The two numbers show how many recurring tasks belong to a project and how many of its finished tasks are in History.',
  'projects.info.p5':
    'Deleting a project moves its tasks to Default and erases its focus time from your charts. Archiving keeps everything but stops its recurring tasks, and unarchiving doesn’t start them again: you do that yourself.',

  // A tooltip, and read aloud where a project has no name.
  'projects.openPage': 'Open this project',
  'projects.pageTitle': 'Project: {name}',
  'projects.title': 'Projects',
  // The name of the project that every user has, until they give it another. It also stands inside other texts.
  'projects.default': 'Default',
  'projects.assign': 'Assign to a project',
  'projects.newPlaceholder': 'New project…',
  // Not shown at present, down to projects.changeColor.
  'projects.byProject': 'By project',
  'projects.byTag': 'By tag',
  'projects.untagged': 'Untagged',
  'projects.noTime': 'No focus time yet.',
  'projects.changeColor': 'Change colour',
  // A button; "Cancel" stands behind it in the same narrow row, so keep both short.
  'projects.delete': 'Delete',
  // Not shown at present.
  'projects.deleteWarn': 'Tasks move to the default.',
  'projects.cancel': 'Cancel',
  // Read aloud, and a tooltip: the button of the field with a new name.
  'projects.addNew': 'Add',
  // A small word at the end of the Default project's row, in lower case.
  'projects.defaultBadge': 'default',
  // Tooltips of one button. Then a badge: is archived.
  'projects.archive': 'Archive project',
  'projects.archivedTag': 'Archived',
  'projects.unarchive': 'Unarchive project',
  // A heading; a number follows: "Archived (2)".
  'projects.archivedSection': 'Archived',
  // Toasts.
  'projects.archivedToast': 'Archived {name} and its recurring tasks.',
  'projects.unarchivedNote': '{name} is active again. Its recurring tasks stay archived until you start them.',

  // A dialog: its title and five paragraphs. The last one is also asked with, as for projects.
  'tags.info.title': 'How tags work',
  'tags.info.p1':
    'A tag is a label you stick on tasks. A task sits in one project, but it can carry as many tags as you like.',
  'tags.info.p2': 'Type a name below to add one. Renaming or recolouring a tag keeps its tracked time and its history.',
  'tags.info.p3': 'You can tag a whole task or a single step. Once a task has steps, its tags live on the steps.',
  'tags.info.p4':
    'The two numbers show how many recurring tasks carry a tag and how many finished tasks with it are in History.',
  'tags.info.p5': 'Deleting a tag erases its tracked time for good. A new tag with the same name starts from zero.',

  // A tooltip, and read aloud where a tag has no name.
  'tags.openPage': 'Open this tag',
  'tags.pageTitle': 'Tag: {name}',
  'tags.title': 'Tags',
  // A small button on a task without tags, in lower case. Also the title of the list that it opens.
  'tags.add': 'tag',
  'tags.none': 'No tags yet. Add one below.',
  'tags.newPlaceholder': 'New tag…',
  'tags.timeTitle': 'Time by tag',
  // A menu above the chart of time by tag or project: the last week, month or year.
  'tags.week': 'Week',
  'tags.month': 'Month',
  'tags.year': 'Year',
  'tags.noTime': 'No focus time yet.',
  'tags.changeColor': 'Change colour',
  // As for projects, down to tags.cancel.
  'tags.delete': 'Delete',
  'tags.deleteWarn': 'Removes it everywhere.',
  'tags.cancel': 'Cancel',
  'tags.addNew': 'Add',

  // The two tabs of a project's or tag's page. The first also stands as a link in tomorrow.lockedHint.
  'filteredPage.tab.recurring': 'Recurring tasks',
  'filteredPage.tab.history': 'History',
  // What stands in an empty field.
  'filteredPage.addPlaceholder': 'Add a recurring task in this project…',
  'filteredPage.addPlaceholderTag': 'Add a recurring task with this tag…',
  // A toast.
  'filteredPage.added': 'Added "{title}" to this project',
  'filteredPage.back': 'Back',
  'filteredPage.editTip': 'Edit name and colour',
  'filteredPage.editProject': 'Edit project',
  'filteredPage.editTag': 'Edit tag',
  'filteredPage.editSave': 'Save',
} as const;
