/**
 * Maps flat dotted keys to the English wording for getting a plan from a chatbot: the letter
 * itself, the help beside it and the labels around copying it. The prefix plan.prompt covers both
 * letter and screen, so a key's prefix doesn't tell who reads its text. The strings are plain
 * literals, so a name in braces stays as it is until a caller fills it. A caller has to replace
 * each occurrence, since plan.prompt.schemaLead holds {weekdays} and {mon} twice. With "as const"
 * the keys and texts become readonly literal types, so renaming a key changes the type that
 * importing code sees.
 */
export const planPrompts = {
  // The texts from here to plan.prompt.next become one letter, which the user copies and gives to a chatbot: the
  // user speaks ("I", "my"), the chatbot is "you". It has to follow every rule in it, so be exact and leave nothing
  // out. Placeholders are words of the plan file with their quotes: {recurring} = "recurring", {archiveTrue} =
  // "archive": true, {tagsEmpty} = "tags": []. Add no quotes of your own. {product} is the name Tovrin with the
  // address of its website in brackets.
  'plan.prompt.what':
    'I use {product}, a focus timer that keeps my work in projects and tags and holds the things I do on a repeating schedule as recurring tasks. It builds my Today and Tomorrow lists out of those, so getting them right is most of setting the app up.',
  // One of these two, depending on which letter the user chose.
  'plan.prompt.import.lead':
    'My Tovrin is still empty. Ask me what you need to know, then write one plan that I can drop straight in.',
  'plan.prompt.review.lead':
    'The file I attached or pasted is my current plan, exported from Tovrin. Read it before you propose anything, then help me revise it and write the new version.',
  'plan.prompt.oneBlock':
    'Your final answer is one JSON code block and nothing else: nothing before it, nothing after it, and nothing inside it that is not JSON. I will copy that block whole.',
  'plan.prompt.twoTurns':
    'Ask your questions in a message of their own, without any file. Write the file after I have answered, in a message of its own. Never send an empty file, and never hand my own file back unchanged. If nothing needs to change, just say so in words.',
  // A title above a list, as are the others that end with a colon.
  'plan.prompt.wizard.title': 'How to ask me things:',
  'plan.prompt.wizard.default': 'Prefer a sensible default to a question, and tell me which default you chose.',
  'plan.prompt.wizard.choice':
    'When you do ask, make it multiple choice. Never ask an open question where a closed one would do.',
  'plan.prompt.wizard.batch': 'Ask everything at once, in one numbered batch.',
  'plan.prompt.wizard.safe':
    'Never ask about anything that has a safe default: leaving out {priority} means no priority, and the colours are yours to pick, as long as they are easy to tell apart.',
  'plan.prompt.wizard.known':
    'Use what you already know about me from earlier conversations, and put your guesses into the questions, not into the file.',
  'plan.prompt.wizard.shape':
    'Before you ask how long anything takes, ask what each project is made of. Guess two or three kinds of work block and let me correct them, then ask for one length per kind, in the same batch. If an answer stays vague, write one task rather than asking me again.',
  'plan.prompt.noInvent.title': 'Do not invent anything.',
  'plan.prompt.noInvent.body':
    'Only projects, tags and routines that I mentioned or confirmed go into the file. Add no plausible extras, don’t fill my week out, and leave out habits you think would be good for me. A short plan that is really mine beats a full one. When in doubt, ask.',
  'plan.prompt.cannot.title': 'What Tovrin will not take:',
  'plan.prompt.cannot.tasks':
    'No one-off to-dos. Only things that repeat, under {recurring}. Tovrin fills Today and Tomorrow from those by itself, and it refuses a file that contains {tasks}.',
  'plan.prompt.cannot.timeOff':
    'No days off, holidays or leave. I tell Tovrin myself when I rest, so neither ask about it nor plan around it. It refuses a file that contains {timeOff}.',
  'plan.prompt.cannot.past':
    'Nothing about the past: no history, no record of what I did, and no stretch of calendar that has already ended. A plan is only about what comes next.',
  // The schema, in English, stands right below this text.
  'plan.prompt.schemaLead':
    'The file must match the schema below exactly. The schema is in English because these are the words Tovrin reads, so copy every field name and every weekday as written, even if we talk in another language: {weekdays} stays {weekdays}, and {mon} stays {mon}. A translated name is the one mistake Tovrin cannot repair.',
  'plan.prompt.stepMinutes':
    'One block of work stops at 90 minutes, but a task does not. Tovrin shows a task’s {steps} added up, so a two-hour task is one task with three steps of 40. Never quietly shrink something I said takes longer: write steps that add up to the time I gave you, none of them over 90. A task with {steps} carries its {minutes} on the steps and none on itself. Split a task into several only when its parts happen on different days.',
  'plan.prompt.review.title': 'When you revise it:',
  'plan.prompt.review.same':
    'Give me back the whole file in the same schema, as one code block, not a diff or a list of changes.',
  'plan.prompt.review.refs':
    'Every row in my file carries a {ref}. It is Tovrin’s own id for that row, and the one field the schema does not show. Leave it unchanged on every row you keep, so that a project with a new name remains the same project. Put none on new rows; Tovrin makes one.',
  'plan.prompt.review.absence':
    'Whatever you leave out of the file stays untouched in Tovrin. Leaving something out never deletes it.',
  'plan.prompt.review.archive':
    'So dropping a row does nothing. To retire something, keep its row and add {archiveTrue} to it. That works for projects and recurring tasks, not for tags.',
  'plan.prompt.review.fields':
    'The same goes for single fields: a field you leave off a row keeps its value. Only an empty list clears one, so {tagsEmpty} means no tags any more.',
  'plan.prompt.review.default':
    'The project row with {defaultRef} is Tovrin’s built-in default project. You can give it a new name, but it cannot be archived.',
  'plan.prompt.review.ask':
    'Ask what has changed since last time in the same way: what is new, what quietly stopped, and what should run for only part of the year, which is what {periods} is for. If my file has no {history} block, also ask how the last months went. Never ask what the file already answers.',
  'plan.prompt.review.historyLead':
    'My file may carry a {history} block. It is Tovrin’s summary of my last three months, and I included it so that you can measure the plan against it. Read it as evidence, not as a scoreboard.',
  // "Settings, Data & planning" are settings.title and settings.tab.plan.
  'plan.prompt.next':
    'Here is what happens next: I paste your answer into Tovrin under Settings, Data & planning, or save it as a .json file and open it there. Tovrin reads it on my own computer, shows me exactly what it would change, and changes nothing until I agree. If something is wrong, it gives me a short list of plain sentences, and I paste those back here so that you can fix everything in one go.',

  // The help of the page Data & planning. Buttons, tabs and pages are named as they are called: plan.tab.prompts,
  // plan.preview.apply, plan.row.delete.
  'plan.help.title': 'Bringing a plan from your chatbot',
  'plan.help.label': 'About Data & planning',
  'plan.help.what':
    'Filling an empty Tovrin by hand is tedious, so let a chatbot do it. Copy the prompt from the Prompts tab, answer the questions your chatbot asks, and paste its plan back here.',
  'plan.help.nothingSent':
    'Nothing is connected. Tovrin has no link to any chatbot, needs no key and no account for this, and nothing about your week leaves this computer unless you send it.',
  'plan.help.preview':
    'Before anything is written, you see every project, tag and task that would change, each with a badge. You can edit them there, and nothing happens until you press Import.',
  'plan.help.delete':
    'Delete in the preview means “leave this one out of the import”. It never removes anything you have. Recurring tasks of a project you leave out go to your Default project.',
  'plan.help.export':
    'The file you save holds your projects, tags and recurring tasks, and nothing about your focus time, your streaks or your history. Hand it to your chatbot together with the prompt for revising a plan.',
  'plan.help.history':
    'Tick the box for the last 90 days to add a summary of how they went. Your chatbot can then see what isn’t working, instead of guessing. The summary travels with the file, so you decide about it each time.',

  // The title above two choices, each with an explanation, and the letter. The user speaks in the choices.
  'plan.prompt.title': 'The prompt for your chatbot',
  'plan.prompt.choice.scratch': 'I want to plan from scratch with my chatbot',
  'plan.prompt.choice.scratchDesc':
    'For a Tovrin you have not set up yet. Your chatbot asks you a few questions, then writes your projects, tags and weekly routine in one go.',
  'plan.prompt.choice.revise': 'I want my chatbot to evaluate and revise my plan',
  'plan.prompt.choice.reviseDesc':
    'For a Tovrin you already use. Take your plan out on the other tab, hand it over with this prompt, and ask for a better version of it.',
  'plan.prompt.paste':
    'Paste this into ChatGPT, Claude, Gemini, Copilot, Notion AI or whichever assistant you already use.',
  'plan.prompt.notEditable':
    'You cannot edit the prompt here, and you do not need to: change it in your chatbot after you paste it. Change it a long way, though, and Tovrin may not be able to read what comes back.',

  // Said once, before a letter is copied: a title, a text, a tick box and a button.
  'plan.notice.title': 'One thing before you paste this',
  'plan.notice.body':
    'In our tests, the stronger, paid chatbots followed this prompt closely. Smaller and free ones more often add a note outside the block, or go past a limit. It works either way. You’re just less likely to need a second try with a stronger one.',
  'plan.notice.dontShow': 'Don’t show this again',
  'plan.notice.gotIt': 'Got it, copy the prompt',

  'plan.prompt.copy': 'Copy prompt',
} as const;
