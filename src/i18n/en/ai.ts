export const ai = {
  // The title of a tab in the settings, and of its two parts.
  'ai.title': 'AI companion',
  'ai.section.connection': 'Connection',
  'ai.section.behaviour': 'Behaviour',

  // The help of the tab. The last three texts begin with the labels of ai.mode.off, ai.mode.byo and ai.mode.hosted:
  // use the same words.
  'ai.explain.title': 'About AI features',
  'ai.explain.help': 'About AI features',
  'ai.explain.lead':
    'Tovrin works fully without AI. If you like, AI can suggest steps for a task, cheer you on in its own words and look back at your day. You choose how it connects:',
  'ai.explain.off':
    'Off: nothing is sent anywhere. Tovrin uses its own ready-made lines, and you write your steps yourself.',
  'ai.explain.byo':
    'My own key: Tovrin talks straight to the provider you pick, with your key. What you send never passes through our servers.',
  'ai.explain.hosted': 'Tovrin AI: ours, ready to use with your Tovrin account. No key and no setup.',

  'ai.hostedDisabled': 'Sign in to your Tovrin account to use Tovrin AI.',
  // Not shown at present.
  'ai.hint': 'Off by default. Your key lives in your OS keychain. Never synced, never sent to us.',
  // "OS keychain": where Windows, macOS or Linux keeps passwords.
  'ai.byoDesc':
    'Your key stays in your OS keychain, and calls go straight from this computer to the provider, never through our servers.',

  // Three buttons side by side. "My own key" is a key for an AI service, like a password. Keep them short.
  'ai.mode.off': 'Off',
  'ai.mode.byo': 'My own key',
  'ai.mode.hosted': 'Tovrin AI',

  // Whose AI it is: the label of the three buttons below.
  'ai.provider': 'Provider',

  'ai.provider.claude': 'Claude',
  'ai.provider.openai': 'OpenAI',
  // "Local": it runs on the user's own computer.
  'ai.provider.ollama': 'Ollama · local',

  // Not shown at present.
  'ai.key': 'Key',
  'ai.keyPlaceholder': 'Paste your key',
  'ai.save': 'Save',
  'ai.saved': 'Key saved',
  'ai.haveKey': 'A key is saved.',
  // Buttons: the first removes the key.
  'ai.clear': 'Remove',
  'ai.changeKey': 'Change key',
  'ai.cancel': 'Cancel',
  // Read aloud only: names the buttons for the five periods below.
  'ai.usageSummary': 'Usage',

  // Not shown at present, like the one below.
  'ai.usageSummary.title': 'Your AI calls',
  'ai.usageSummary.sub': 'Calls made with your own key.',
  'ai.usageSummary.empty': 'No AI calls in this period.',
  // The last line of a table. Above it stands a line for each feature below, with its number of calls.
  'ai.usageSummary.total': 'Total',
  'ai.usageSummary.period.day': 'Day',
  'ai.usageSummary.period.week': 'Week',
  'ai.usageSummary.period.month': 'Month',
  'ai.usageSummary.period.year': 'Year',
  'ai.usageSummary.period.total': 'All time',
  'ai.usageSummary.feature.chunk': 'Subtask suggestions',
  'ai.usageSummary.feature.encourage': 'Encouragement',
  'ai.usageSummary.feature.reflect': 'Daily reflection',
  'ai.usageSummary.feature.fun': 'Fun touches',
  'ai.usageSummary.feature.profile': 'Memory summarisation',
  'ai.usageSummary.feature.unknown': 'Other',

  // A button, and what it says while it works.
  'ai.test': 'Test connection',
  'ai.testing': 'Testing…',
  'ai.testOutOfCalls': 'You’ve used today’s calls. Try again tomorrow.',

  // What the test answers, below the button.
  'ai.test.off': 'AI is off.',
  'ai.test.signInFirst': 'Sign in to Tovrin first.',
  'ai.test.unavailable': 'Tovrin AI is temporarily unavailable. Try again later.',
  'ai.test.connected': 'Connected. Your companion is ready.',
  'ai.test.failed': 'Connection failed.',
  'ai.test.noResponse': 'No response from the provider.',

  // An AI model, such as "GPT-5".
  'ai.model': 'Model',
  'ai.loadingModels': 'Loading models…',
  'ai.models.needKey': 'Save a key first.',
  'ai.models.loadFailed': 'Could not load models.',

  // The head of a table, followed by ai.usage in brackets: "Usage History (3 of 50 calls today)".
  'ai.usageHistory': 'Usage History',
  'ai.dailyCap': 'Max calls per day',
  // Tooltip of the ? beside the field above. Its help has the two texts below and ai.privacy.
  'ai.dailyCapHelp': 'About the daily cap',
  'ai.dailyCapDesc':
    "Tovrin stops asking the AI after this many requests in 24 hours, so a stuck loop can't burn through your key.",
  // {tokens} is a number like "30,000"; "tokens" are the pieces of words that an AI counts.
  'ai.dailyCapEstimate':
    "At this cap that's up to ~{tokens} tokens per day (~{avg} per call, based on Tovrin's prompts).",
  // Not shown at present.
  'ai.ollamaModel': 'Ollama model',
  'ai.ollamaUrl': 'Ollama address',
  // How the pet speaks: a title and five buttons. "Coach" is a sports coach; "Custom" is described by the user, in
  // the field below.
  'ai.persona': 'Personality',

  'ai.persona.cheerful': 'Cheerful',
  'ai.persona.chill': 'Chill',
  'ai.persona.coach': 'Coach',
  'ai.persona.deadpan': 'Deadpan',
  'ai.persona.custom': 'Custom',

  'ai.customPlaceholder': 'Describe the vibe, like “a wise old lighthouse keeper”',
  // Options that can be ticked, each with a line that ends with what happens while it is off ("Off: …").
  'ai.funContent': 'Fun nods to your interests',
  'ai.funContentDesc':
    'Let Tovrin drop in a playful nod now and then to things you like. Off: Tovrin sticks to the point.',

  'ai.feedback.opt': 'Ask me to rate suggestions',
  'ai.feedback.optDesc': 'Now and then, Tovrin asks how useful its step suggestions were. Off: it never asks.',
  // A card that asks for a rating, from one to five stars.
  'ai.feedback.dialogTitle': 'How useful was this suggestion?',
  'ai.feedback.dialogDesc': 'Your rating helps us improve Tovrin’s subtask suggestions.',
  // Read aloud only: the buttons for the stars.
  'ai.feedback.star#one': '{n} star',
  'ai.feedback.star#other': '{n} stars',
  // The question above a field: for up to 3 stars, for 4, and for 5.
  'ai.feedback.commentLow': 'What exactly feels off, in your opinion?',
  'ai.feedback.commentMid': 'How could we make it better?',
  'ai.feedback.commentHigh': 'What did you like about it?',
  'ai.feedback.commentPlaceholder': 'Optional, but it really helps us.',
  'ai.feedback.submit': 'Send feedback',
  // Not shown at present.
  'ai.feedback.skip': 'Not now',

  // A title above the buttons of ai.interest. "Fun touches": little remarks of the pet about what the user likes.
  'ai.interestCategoriesLabel': 'What do you like?',
  'ai.funCapLabel': 'Fun touches per day',
  // In an empty field: the first while there is nothing yet. Take an example that people know where the language is
  // spoken.
  'ai.interestsPlaceholder': 'Add something specific (e.g. Real Madrid)',
  'ai.interestAddMore': 'Add another…',
  // Tooltip of ✕.
  'ai.interestRemove': 'Remove',
  // Followed by the sentence below, or by ai.interestsNoteSynced.
  'ai.interestsHint': 'The more specific, the better Tovrin’s nods land.',
  'ai.interestsNote': 'Your interests stay on this device.',
  // A title above four tick boxes: "Use AI for" "Suggesting steps". The labels have to go on from it, or to stand
  // alone.
  'ai.features': 'Use AI for',

  'ai.feature.chunk': 'Suggesting steps',
  'ai.feature.encourage': 'Encouragement',
  'ai.feature.reflect': 'Daily reflection',
  'ai.feature.dailySummary': 'Daily Charts summary',

  // "Suggest steps" is the button today.suggestSteps, and Charts the page charts.title.
  'ai.featureDesc.chunk':
    'The Suggest steps button breaks a task into small steps for you. Off: no steps are suggested.',
  'ai.featureDesc.encourage': 'A kind word from Tovrin when a focus ends. Off: silence.',
  'ai.featureDesc.reflect': 'A short look back at yesterday. Off: no look-back card.',
  'ai.featureDesc.dailySummary': 'A few lines about your week at the top of Charts. Off: no card.',

  'ai.chunkSuggestTime': 'Suggest a focus length',
  'ai.chunkSuggestTimeDesc': 'Each step comes with the minutes it might take. Off: steps come without a time.',
  'ai.chunkSuggestTags': 'Suggest tags',
  'ai.chunkSuggestTagsDesc': 'Each step comes with tags that fit, yours first. Off: steps come without tags.',
  // Not shown at present, down to ai.syncNow.
  'ai.memory': 'Memory',
  'ai.memoryDesc': 'Tovrin keeps a short note about how you like to work, and uses it to fit its words to you.',
  'ai.notePlaceholder': 'Anything Tovrin should know about you?',
  'ai.memoryCurrent': 'What Tovrin remembers',
  'ai.memoryEmpty': 'Nothing yet.',
  'ai.memoryOffNote': 'Memory is off, so Tovrin remembers nothing about you.',
  'ai.remembers': 'Tovrin remembers this',
  'ai.syncMemory': 'Sync memory',
  'ai.syncMemoryDesc': 'Carry the note across your devices.',
  'ai.email': 'Email',
  'ai.password': 'Password',
  'ai.signInBtn': 'Sign in',
  'ai.signedInAs': 'Signed in as {email}',
  'ai.signOut': 'Sign out',
  'ai.syncNote': 'Your AI settings sync with your account. Your keys never do.',
  'ai.syncNow': 'Sync now',
  // {seconds} is a number: "in 3s".
  'ai.testCooldown': 'Just a moment. Try again in {seconds}s.',
  // The sign-in has ended by itself.
  'ai.hostedSignIn': 'You’re signed out. Sign in to your Tovrin account to use Tovrin AI.',
  'ai.noKeychain': 'Your OS keychain isn’t available, so Tovrin can’t keep a key safely on this computer.',
  'ai.privacy':
    'With your own key, Tovrin sends the provider only what a feature needs, such as a task’s title, and nothing of it passes through our servers.',
  // "3 of 50 calls today": how often the AI has been asked.
  'ai.usage': '{n} of {cap} calls today',
  // Not shown at present.
  'ai.usageFree': '{n} of {cap} free calls today',
  'ai.interestsNoteSynced': 'Your interests sync across your devices with your other settings.',
  'ai.hostedReady': 'Ready to use. You’re signed in as {email}.',
} as const;
