export const onboarding = {
  // Buttons of the welcome, which a new user goes through once. The pet speaks there ("I"), the user answers through
  // the buttons. "Skip" ends all of the welcome.
  'onboard.skip': 'Skip',
  // Not shown at present.
  'onboard.signUp': 'Sign up',
  'onboard.next': 'Continue',
  'onboard.back': 'Back',
  // Not shown at present.
  'onboard.later': 'Later',
  // The last step's button.
  'onboard.start': "Let's go",

  // A button: the user speaks. A "chatbot" is ChatGPT and the like, also called "your AI" here. A "prompt" is the
  // text that it is given.
  'onboard.task.planWithChatbot': 'Plan it with my chatbot',

  'onboard.plan.copy.title': 'Copy this prompt for your AI',
  'onboard.plan.copy.body':
    'Your AI will ask you a few questions, then write your projects, tags and weekly routine for Tovrin.',
  // A button, before and after it was pressed; in between it says plan.copied.
  'onboard.plan.copy.button': 'Copy the prompt',
  'onboard.plan.copy.again': 'Copy again',
  'onboard.plan.copy.hint':
    'Paste it into ChatGPT, Claude or any chatbot. It will plan with you and give you a file for Tovrin.',
  // A button, which the text below names with the same words. The user speaks.
  'onboard.plan.copy.already': 'I already copied it',
  'onboard.plan.copy.blocked':
    'Copying was blocked here. Select the prompt below and copy it yourself, then press "I already copied it".',
  'onboard.plan.back.title': 'Bring your plan back',
  'onboard.plan.back.body':
    'Your AI plans with you, then gives you the plan as a code block or a file. Paste it here or upload it.',
  'onboard.plan.back.upload': 'Upload a file',
  'onboard.plan.back.import': 'Import',
  'onboard.plan.back.importing': 'Importing…',
  'onboard.plan.back.skip': 'Skip for now',

  // A tooltip.
  'onboard.langTitle': 'Choose your language',
  'onboard.themeToggle': 'Switch between the dark and light theme',
  // Not shown at present.
  'onboard.langBody': 'Tovrin will speak this language.\nYou can change it anytime in Settings.',
  'onboard.welcomeGreeting': 'Hi buddy, nice to meet you!',
  'onboard.colorTitle': 'How do you want me to look?',
  'onboard.colorHint': 'Just a starter. You can customise my face and accessories later.',
  // Not the user's name: the pet asks for its own.
  'onboard.welcomeAsk': 'What do you want to call me?',
  // The title of a list whose lines go on from it: "I…" "am a gentle focus buddy". Where a language cannot go on so,
  // let the title stand alone ("About me") and write whole sentences. What stands between *asterisks* is underlined:
  // as many pieces as in English, on the words that carry the stress.
  'onboard.introTitle': 'I…',
  'onboard.point1': 'am a *gentle* focus buddy, cheering alongside you.',
  'onboard.point2': 'nudge you to take *small*, timed *steps*.',
  'onboard.point3': '*trust* you to *self-report* focus you did without me.',
  'onboard.point4': '*grow* with you, and reflect *your amazingness*.',
  'onboard.point5': 'sit *beside you* while you work, and remind you to drink water.',
  // One of these two stands before the last line: for guests, and for people who are signed in.
  'onboard.pointOffline': 'work fully *offline*, and always *respect* your *privacy*.',
  'onboard.pointSynced': 'sync *privately* across your devices, and *respect* your *privacy*.',
  'onboard.point7': '*hold your hand* through the tough parts, so you can *share* the *happy* ones with *real people*.',
  // A button at the foot of the first page. It opens a page with the texts below, for signing in or for a new
  // account.
  'onboard.haveAccount': 'Already have an account?',
  // A note on the same page, above that button, where the program's folder was copied from another computer, or the system
  // has a new key, as after a password was reset.
  'onboard.foreignData':
    "There is data here that can't be opened on this computer. If it comes from another one, sign in to Tovrin there, then here, and it comes along.",
  'onboard.accountTitle': 'Sign in to save your progress',
  'onboard.accountBody':
    'Sign in to sync your progress, unlock AI for your Tovrin, and carry everything across your devices.',
  'onboard.accountSignup': 'Don’t have an account? Sign up.',
  'onboard.signupTitle': 'Create an account to save your progress',
  'onboard.signupBody':
    'Create an account to sync your progress, unlock AI for your Tovrin, and carry everything across your devices.',
  'onboard.accountOptional':
    'An account is optional: every core feature works offline, and you can even bring your own AI. Signing in just adds a few member-only extras (free accounts get them too).',
  // Not shown at present, like the one below.
  'onboard.greetTitle': 'Hi, I’m Tovrin',
  'onboard.greetBody': 'I’m here to keep you company while you focus.\nWhat would you like to call me?',
  // In the empty field for the pet's name.
  'onboard.namePlaceholder': 'Name your Tovrin',
  // Not shown at present.
  'onboard.nameSuggest': 'Or pick one of these',
  // Tooltip of a button that suggests other names.
  'onboard.nameShuffle': 'Shuffle suggestions',
  // Not shown at present, like the one below.
  'onboard.focusTitle': 'How long do you like to focus?',
  'onboard.focusBody': 'Start small if you’re not sure.\nYou can change it before every session.',
  'onboard.nudgesTitle': 'Do you want some gentle nudges?',
  'onboard.nudgesBody': 'I can remind you to drink water, rest your eyes, do some breathing exercises, and stretch.',
  // "These" are the reminders that the user chooses. "Wellbeing" is the tab settings.tab.wellbeing.
  'onboard.nudgesPrivate':
    'These stay on your device unless you sign in to sync. Change them anytime in Wellbeing settings.',
  'onboard.topicsTitle': 'What do you love?',
  'onboard.topicsBody':
    "Me? I collect shiny pebbles and watch the clouds go by. What about you? Pick a few things you love, and I'll keep them in mind.",
  // Not shown at present.
  'onboard.topicsOptional': 'You can skip this one.',
  // The pet looks for a present, and gives the user a small keepsake. The third text is for people who got it on
  // another device before.
  'onboard.tokenSearching': "Hold on, I've got something for you here somewhere…",
  'onboard.tokenMessage':
    "I kept this for a long time among my stuff. It may not be much, but it's valuable to me, so I'm giving you all I have. Thank you for being my buddy.",
  'onboard.tokenCallback':
    "You remember this? The one I gave you when we first met. I kept it safe this whole time. It's still yours, always.",
  'onboard.taskTitle': "Let's take the first step together!",
  'onboard.taskBody': 'What is the one thing you want to do today?',
  // In the empty field for a task.
  'onboard.taskPlaceholder': 'e.g. Write the report',
  // Two buttons side by side: how the task is split into steps. Keep them short.
  'onboard.planManual': 'Plan manually',
  'onboard.planAi': 'Plan with AI',

  // A button: the user asks the AI to split the task into steps.
  'onboard.ai.breakDown': 'Break it down for me',
  'onboard.ai.thinking': 'Tovrin is planning your task…',
  // A button: begins without the steps that the AI wrote.
  'onboard.ai.planLater': 'Plan completely later',
  // The minutes may follow: "3 steps · 45min".
  'onboard.ai.planSummary#one': '{n} step',
  'onboard.ai.planSummary#other': '{n} steps',
  // Tooltips and small buttons in the line of a step.
  'onboard.ai.editHint': 'Click to edit',
  'onboard.ai.addTime': 'Add time',
  'onboard.ai.addStep': 'Add a step',
  // A noun: the button for a tag while there is none.
  'onboard.ai.tag': 'Tag',
  'onboard.ai.addTag': 'Add a tag',
  'onboard.ai.removeTag': 'Remove tag',
  'onboard.ai.removeStep': 'Remove step',
  // "Let's go" is the button onboard.start.
  'onboard.ai.allRemoved':
    "No steps, and that's fine. Add your own below, or hit Let's go and plan it yourself (or with the AI break-down) any time in the app.",
  'onboard.ai.editHintTop': 'Edit any step or its time now. You also have full control later.',
  // The AI found nothing to split. One of the two hints below may follow.
  'onboard.ai.atomicGeneric': "This one looks like a single step already, so there's nothing to break down.",
  'onboard.ai.retryHint': 'Tweak the task above and give it another try.',
  'onboard.ai.retry': 'Try again',
  'onboard.ai.tryInApp': 'No worries. You can try this again in the app with a fuller task or a bit more detail.',
  'onboard.ai.quota': "You've used today's AI calls. You can try this any time in the app.",
  'onboard.ai.error': "Couldn't reach Tovrin's AI just now. Try again in a moment.",
  // In place of the button, after the second time.
  'onboard.ai.limit': "That's your AI plan for setup. You can break tasks down any time in the app.",

  // A button in the settings: shows the welcome again.
  'onboard.replay': 'Replay welcome',
  // A question with buttons for the answers.
  'onboard.taskDurationAsk': 'About how long will it take?',
  'onboard.taskDurationUnsure': 'Not sure',
  // A time that the user types.
  'onboard.taskDurationCustom': 'Custom…',
  // "Minutes", read aloud in the field for them.
  'onboard.taskDurationCustomPlaceholder': 'min',
  'onboard.taskDurationNote': 'Putting a time on a task makes you less likely to put it off. Even a rough guess helps.',
} as const;
