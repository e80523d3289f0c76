export const plan = {
  // Two tabs of a page in the settings. A "plan" is a file with projects, tags and recurring tasks, which a chatbot
  // like ChatGPT writes.
  'plan.tab.transfer': 'Import and export',
  'plan.tab.prompts': 'Prompts',

  'plan.import.title': 'Bring in a plan',
  'plan.import.desc': 'Paste what your chatbot wrote, or open the file it gave you.',
  // A button, and what it says while it works.
  'plan.import.choose': 'Choose a file',
  'plan.import.working': 'Reading the file…',
  'plan.import.failed':
    'Tovrin could not finish importing your plan. Have a look at Projects, Tags and Recurring tasks to see what did arrive, then try again.',
  'plan.import.otherUser': 'Somebody else is signed in now, so Tovrin has stopped here and changed nothing. Try again.',
  'plan.library.unread':
    'Tovrin can’t read all of your projects, tags and recurring tasks right now, so no plan can be saved or brought in. Nothing in them is lost. Try again in a moment.',
  'plan.import.safety': 'An import never deletes anything: it only adds, updates or archives.',
  'plan.import.orFile': 'Already saved it as a .json file?',
  'plan.import.unexpected':
    'Tovrin could not make sense of that plan, and has changed nothing. Ask your chatbot for it again, as one JSON code block and nothing else.',

  'plan.export.title': 'Take your plan out',
  'plan.export.desc': 'One small file to hand your chatbot. The words to send with it are on the Prompts tab.',
  'plan.export.contents':
    'The file holds your projects, tags and recurring tasks. It holds nothing about your focus time, your streaks or your history.',
  // A switch, with an explanation.
  'plan.export.history.label': 'Include how the last 90 days actually went',
  'plan.export.history.desc':
    'Adds the minutes you focused per day, per project and per tag, and how often each recurring task turned up against how often you finished it. No other task names and no individual sessions. With it, a chatbot can see what works for you and what doesn’t. It travels with the file, to whichever chatbot you paste it into.',
  'plan.export.contentsHistory':
    'The file will also hold a summary of your last 90 days: time focused, and how often each recurring task happened. Still nothing about your streaks, and no individual sessions.',
  // A button, and what it says while it works. The texts below are toasts; {path} is where the file lies.
  'plan.export.button': 'Save a file',
  'plan.export.working': 'Saving…',
  'plan.export.saved': 'Saved to {path}.',
  'plan.export.savedNoHistory':
    'Saved to {path}. Tovrin could not read your past this time, so the file has your plan but not your history. Try again if you wanted it included.',
  'plan.export.failed': 'Tovrin could not write "{name}". Try somewhere else, like your Documents folder.',

  // A button, before and after it was pressed.
  'plan.copy': 'Copy report',
  'plan.copied': 'Copied',

  // A dialog that shows what an import would change. {name} is a file; "Import" is the dialog's button.
  'plan.preview.title': 'What this will change',
  'plan.preview.from': 'From {name}',
  'plan.preview.apply': 'Import',

  // "Before you import": opens a list of notes.
  'plan.notes.title': 'Before you do',

  // Three tabs side by side, each with a number.
  'plan.row.projects': 'Projects',
  'plan.row.tags': 'Tags',
  'plan.row.recurring': 'Recurring tasks',

  // {n} projects, tags or recurring tasks, one text for all three. The pieces are joined: "3 new · 1 archived".
  'plan.count.new#one': '{n} new',
  'plan.count.new#other': '{n} new',
  'plan.count.updated#one': '{n} updated',
  'plan.count.updated#other': '{n} updated',
  'plan.count.archived#one': '{n} archived',
  'plan.count.archived#other': '{n} archived',
  'plan.count.none': 'no change',

  // Badges on a project, a tag or a recurring task: one text for all three. Keep them short.
  'plan.badge.new': 'New',
  'plan.badge.updated': 'Updated',
  'plan.badge.unchanged': 'Unchanged',
  'plan.badge.archived': 'Archived',
  'plan.badge.active': 'Made active',
  'plan.badge.notAdded': 'Not added',
  'plan.badge.leftAlone': 'Left as it is',
  'plan.badge.needsFix': 'Needs a fix',

  // Small lines below a project, a tag or a recurring task, those without a full stop in lower case.
  'plan.row.wasNamed': 'was “{name}”',
  'plan.row.viaRecurring': 'added because a recurring task in this plan uses it',
  'plan.row.archiveCascade': 'its recurring tasks stop appearing too',
  'plan.row.activeCascade': 'its recurring tasks stay archived',
  'plan.row.archivedByProject': 'archived because {project} is being archived',
  // A button.
  'plan.row.keepProjectActive': 'Keep {project} active instead',
  'plan.row.startsTomorrow': 'starts tomorrow',
  'plan.row.isDefault': 'Tovrin’s built-in project. It can’t be archived, and it can’t be left out.',
  'plan.row.defaultRenamed': 'Renaming this changes what Tovrin calls it everywhere.',
  'plan.row.periodOverrides':
    'This stretch also changes the repeat, the length or the priority. Tovrin imports that too. The dates of the stretch can be changed on the Recurring tasks page.',
  'plan.row.nameTaken':
    'You already have a project called “{value}”, and two projects can’t share a name. Pick another.',
  'plan.row.tagTaken': 'You already have a tag called “{value}”, and two tags can’t share a name. Pick another.',
  'plan.row.titleTaken':
    'You already have a recurring task called “{value}”. Importing this would write over it rather than adding a second one. Give this one a different name, or take it out of the import and edit the one you have.',
  // The length of the steps counts, not that of the task.
  'plan.row.stepMinutes': 'This has both a length and steps. The steps win.',
  'plan.row.cantClear': 'An import can set a value but not empty one, so anything you cleared here keeps what it has.',
  // Tooltips; the third is a button that undoes the second.
  'plan.row.edit': 'Edit',
  'plan.row.delete': 'Delete',
  'plan.row.putBack': 'Put it back',
  'plan.row.addStep': 'Add a step',
  // Tooltip of a sign: the task is archived.
  'plan.row.archiveToggle': 'Archived',

  // What happens to a row that the user has taken out of the import. {name} is a project, a tag or a recurring task.
  'plan.drop.project': 'Left out of this import. Your {name} project stays exactly as it is.',
  'plan.drop.projectNew': 'Left out of this import, so the {name} project is not created.',
  'plan.drop.tag': 'Left out of this import. Your {name} tag stays exactly as it is.',
  'plan.drop.tagNew': 'Left out of this import, so the {name} tag is not created.',
  'plan.drop.recurring': 'Left out of this import. Your {name} recurring task stays exactly as it is.',
  'plan.drop.recurringNew': 'Left out of this import, so {name} is not created.',
  // Follow the sentences above. {default} is the name of the default project.
  'plan.drop.movedToDefault#one': '{n} recurring task in this plan goes to {default} instead.',
  'plan.drop.movedToDefault#other': '{n} recurring tasks in this plan go to {default} instead.',
  'plan.drop.lostTag#one': '{n} recurring task in this plan loses this tag.',
  'plan.drop.lostTag#other': '{n} recurring tasks in this plan lose this tag.',

  // Not shown at present, like the one below.
  'plan.count.unchanged': '{n} unchanged',
  'plan.count.dropped': '{n} left out',

  'plan.preview.emptyProjects': 'This plan doesn’t mention any projects.',
  'plan.preview.emptyTags': 'This plan doesn’t mention any tags.',
  'plan.preview.emptyRecurring': 'This plan doesn’t mention any recurring tasks.',
  // Followed by the link plan.preview.showFix.
  'plan.preview.fixes#one': '{n} thing needs a fix before you can import.',
  'plan.preview.fixes#other': '{n} things need a fix before you can import.',
  'plan.preview.showFix': 'Show me',
  // "Import" is the button plan.preview.apply.
  'plan.preview.confirmFailed':
    'Tovrin couldn’t import this yet. Your changes are still here. Fix what’s named below and press Import again.',
  'plan.preview.changed': 'Something changed on another device while this was open.',
  'plan.preview.recheck': 'Check again',
  'plan.preview.recheckDropped#one': '{n} of your edits couldn’t be kept.',
  'plan.preview.recheckDropped#other': '{n} of your edits couldn’t be kept.',

  // A question when the dialog is closed: a title, a text and two buttons. "Them" are the changes.
  'plan.discard.title': 'Throw away your changes?',
  'plan.discard.body':
    'You have edited this plan since Tovrin read it. Closing loses those edits. The file itself is untouched.',
  'plan.discard.keep': 'Keep editing',
  'plan.discard.go': 'Throw them away',

  // After the import. Below it, a line for each kind: "Projects 3 new · 1 updated".
  'plan.done.title': 'Your plan is in',
  'plan.done.body': 'Everything new was added and everything changed was updated. Nothing was deleted.',
  'plan.done.tomorrow': 'New recurring tasks start from tomorrow, so open the Tomorrow tab to see them waiting.',
  'plan.done.droppedProjects#one':
    '{n} project at the end of the file did not fit. Tovrin keeps at most {limit}, so it was left out.',
  'plan.done.droppedProjects#other':
    '{n} projects at the end of the file did not fit. Tovrin keeps at most {limit}, so those were left out.',
  'plan.done.droppedTags#one':
    '{n} tag at the end of the file did not fit. Tovrin keeps at most {limit}, so it was left out.',
  'plan.done.droppedTags#other':
    '{n} tags at the end of the file did not fit. Tovrin keeps at most {limit}, so those were left out.',
} as const;
