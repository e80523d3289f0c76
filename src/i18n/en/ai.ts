export const ai = {
  'ai.hint': 'Off by default. Your key lives in your OS keychain. Never synced, never sent to us.',
  'ai.test.off': 'AI is off.',
  'ai.test.signInFirst': 'Sign in to Tovrin first.',
  'ai.test.unavailable': 'Tovrin AI is temporarily unavailable. Try again later.',
  'ai.test.connected': 'Connected. Your companion is ready.',
  'ai.test.failed': 'Connection failed.',
  'ai.test.noResponse': 'No response from the provider.',
  'ai.models.needKey': 'Save a key first.',
  'ai.models.loadFailed': 'Could not load models.',
  'ai.dailyCapDesc':
    "Tovrin stops asking the AI after this many requests in 24 hours, so a stuck loop can't burn through your key.",
  'ai.dailyCapEstimate':
    "At this cap that's up to ~{tokens} tokens per day (~{avg} per call, based on Tovrin's prompts).",
  'ai.feedback.dialogTitle': 'How useful was this suggestion?',
  'ai.feedback.dialogDesc': 'Your rating helps us improve Tovrin’s subtask suggestions.',
  'ai.feedback.commentPlaceholder': 'Optional, but it really helps us.',
  'ai.feedback.submit': 'Send feedback',
  'ai.testCooldown': 'Just a moment. Try again in {seconds}s.',
  'ai.usage': '{n} of {cap} calls today',
} as const;
