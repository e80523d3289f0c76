export const planCheck = {
  // What is wrong with a plan file. The user reads it, and gives it to the chatbot that wrote the file. Words of the
  // file stay in English, in straight quotes where they have them: "name", "repeat", true, low, medium, day, week.
  // {value} is what the file has there: a word, a number, a piece of the file, or "nothing".
  'plan.err.notObject': 'Tovrin expected a JSON object at the top of this file and found {value} instead.',
  // All of "tovrin": { "plan": {version} } stays as it is.
  'plan.err.versionMissing':
    'This file is missing its version marker; the first thing in it must be "tovrin": { "plan": {version} }.',
  'plan.err.version': 'This file says its plan version is {value}, and Tovrin can only read version {version}.',
  'plan.err.timeOff':
    'Time off cannot be imported, so remove "timeOff" from the file; when to rest is something you declare in Tovrin itself.',
  'plan.err.tasks':
    'One-off tasks cannot be imported, so remove "tasks" from the file; put anything that repeats under "recurring" and Tovrin fills Today and Tomorrow from it.',
  // {field} is a place in the file, like recurring[0].steps.
  'plan.err.listExpected': '"{field}" must be a list, and this file has {value}.',
  'plan.err.objectExpected': '"{field}" must be an object with named fields, and this file has {value}.',
  'plan.err.textExpected': '"{field}" must be text, and this file has {value}.',
  'plan.err.numberExpected': '"{field}" must be a number, and this file has {value}.',
  'plan.err.wholeNumberExpected': '"{field}" must be a whole number, and this file has {value}.',
  'plan.err.booleanExpected': '"{field}" must be true or false, and this file has {value}.',
  'plan.err.projectNameMissing': 'Every project needs a "name", and this one has none.',
  // {n} is any number above {limit}, and has no plural forms: where the noun would have to change with it, write
  // "length: {n}", here and below.
  'plan.err.projectNameLong': 'Project name "{value}" is {n} characters, and the limit is {limit}.',
  'plan.err.projectNameDuplicate': 'Project "{value}" appears more than once in this file; list each project once.',
  'plan.err.tagNameMissing': 'Every tag needs a "name", and this one has none.',
  'plan.err.tagNameLong': 'Tag name "{value}" is {n} characters, and the limit is {limit}.',
  'plan.err.tagNameDuplicate': 'Tag "{value}" appears more than once in this file; list each tag once.',
  'plan.err.titleMissing': 'Every recurring task needs a "title", and this one has none.',
  'plan.err.titleLong': 'Recurring task title "{value}" is {n} characters, and the limit is {limit}.',
  'plan.err.titleDuplicate':
    'Recurring task "{value}" appears more than once in this file; list each recurring task once.',
  'plan.err.stepTitleMissing': 'Every step needs a "title", and this one has none.',
  'plan.err.stepTitleLong': 'Step title "{value}" is {n} characters, and the limit is {limit}.',
  'plan.err.color': 'Colour "{value}" is not a six-digit hex colour; write it like #7c83ff.',

  // Warnings say what Tovrin has changed or left out; errors stop the import.
  'plan.warn.tagArchive':
    'Tags cannot be archived, so Tovrin ignored the "archive" on this one. Everything else in the file was fine.',

  // "Default" is the project projects.default.
  'plan.err.archiveDefault': 'The Default project cannot be archived, so remove "archive" from it.',
  'plan.err.priority': 'Priority "{value}" is not one of low, medium or high; leave "priority" out for no priority.',
  'plan.err.repeatMissing':
    'The new recurring task "{title}" has no "repeat", so Tovrin does not know how often it should come back.',
  'plan.err.repeatEvery': 'A repeat "every" of "{value}" is not one of day, days, week or month.',
  'plan.err.everyNDays#one': 'A repeat of every {value} day is out of range; use a number from {min} to {max}.',
  'plan.err.everyNDays#other': 'A repeat of every {value} days is out of range; use a number from {min} to {max}.',
  // {list} is "mon, tue, wed, thu, fri, sat, sun" in every language.
  'plan.err.weekdaysEmpty': 'A weekly repeat needs at least one weekday from {list}.',
  'plan.err.weekday': 'Weekday "{value}" is not one of {list}; use the lowercase three-letter English names.',
  'plan.err.monthDay': 'A monthly repeat on day {value} is out of range; use a day from {min} to {max}.',
  'plan.err.time': 'Time "{value}" is not a 24-hour clock time; write it like 07:00.',
  'plan.err.date': 'Date "{value}" is not a real calendar date; write it like 2026-09-08.',
  // Dates as the file has them: "2026-09-08", or "…" where there is no start or end.
  'plan.err.periodOrder': 'A period running from {from} to {to} ends before it starts.',
  'plan.err.periodOverlap':
    'This period covers days already covered by the one from {from} to {to}, and periods may not overlap.',

  // "One sitting": one focus without a break.
  'plan.warn.minutes':
    'Minutes of {value} is outside the {min} to {max} range Tovrin allows for one sitting, so it was set to {applied}. If it really takes {value} minutes, ask for steps that add up to it instead. Tovrin shows the steps added up.',
  'plan.warn.periodPast': 'The period from {from} to {to} has already ended, so it will never bring this task back.',
  'plan.warn.stepMinutes':
    'This task has steps with their own times, so its own "minutes" of {value} is ignored. Tovrin shows the steps added up. Put the time on the steps, or drop the steps and keep it on the task.',

  // Notes in the list plan.notes.title.
  'plan.note.archiveCascade': 'Archiving a project also archives its recurring tasks, so they stop appearing.',
  'plan.note.recurringStartsTomorrow': 'New recurring tasks start from tomorrow, so today stays as it is.',
  'plan.note.renamed#one': '{n} thing you already have will be renamed to match this file.',
  'plan.note.renamed#other': '{n} things you already have will be renamed to match this file.',

  // The form depends on {over}, the number to remove. {n}, any number above 200, has to fit both forms.
  'plan.err.capProjects#one':
    'This file would leave you with {n} projects and Tovrin keeps at most {limit}. Remove {over} project and try again.',
  'plan.err.capProjects#other':
    'This file would leave you with {n} projects and Tovrin keeps at most {limit}. Remove {over} projects and try again.',
  'plan.err.capTags#one':
    'This file would leave you with {n} tags and Tovrin keeps at most {limit}. Remove {over} tag and try again.',
  'plan.err.capTags#other':
    'This file would leave you with {n} tags and Tovrin keeps at most {limit}. Remove {over} tags and try again.',

  'plan.note.nothingToDo': 'Nothing in this plan changes anything you already have.',
  'plan.note.historyIgnored':
    'This file still carries the summary of your past that Tovrin put in it. Tovrin has left it alone. Your history is only ever written by using the app.',
  'plan.err.json':
    'That is not valid JSON, so Tovrin could not read any of it. Ask your chatbot for the plan again as one JSON code block and nothing else.',
  // The user speaks to the chatbot. A list follows the colon.
  'plan.report.errors': 'Tovrin could not import the plan. Please fix these and give me the corrected file:',
  'plan.report.warnings': 'Tovrin can import this, but these are worth fixing too:',

  // In an empty field. Then a button, and what it says while it works.
  'plan.paste.placeholder': 'Paste the plan your chatbot wrote here',
  'plan.paste.button': 'Check this plan',
  'plan.paste.working': 'Checking…',
  // Below the field, when what was pasted is no plan. {size} and {limit} are numbers like "2.5".
  'plan.paste.tooLarge':
    'That is {size} MB of text, and a plan has to stay under {limit} MB, so Tovrin has left the box empty. Check that you copied one block and not the whole conversation.',
  'plan.paste.noJson':
    'Tovrin could not find a plan in what you pasted. Copy the block your chatbot wrote, from its first curly bracket to its last, and leave the message around it behind.',
  'plan.paste.manyBlocks':
    'There is more than one block in what you pasted, and Tovrin will not guess between them. Copy just the one your chatbot called the plan, or ask it to send that one on its own.',
  'plan.paste.promptEcho':
    'That is the prompt, not the plan. Paste the prompt into your chatbot first, then bring back what it writes.',

  'plan.open.tooLarge':
    '"{name}" is {size} MB, and a plan has to stay under {limit} MB. That is far bigger than any real plan, so this is probably not one.',
  'plan.open.unreadable':
    'Tovrin could not read "{name}". Check that the file is still where you picked it, then try again.',

  // A dialog that lists the errors above.
  'plan.errors.title': 'This plan needs a fix first',
  'plan.errors.intro#one': 'Tovrin found {n} thing to fix, and has changed nothing.',
  'plan.errors.intro#other': 'Tovrin found {n} things to fix, and has changed nothing.',
  'plan.errors.hint':
    'Copy the report and paste it back to the chatbot that wrote it. It can correct all of it in one go.',

  // The title of a list of warnings, below the errors.
  'plan.warnings.title': 'Worth knowing',
} as const;
