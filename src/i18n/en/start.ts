export const start = {
  'crash.title': 'Tovrin hit a snag',
  'crash.body':
    "Something went wrong and the screen couldn't keep going. Nothing you've done is lost. Reloading picks up where you were.",
  'crash.reload': 'Reload Tovrin',
  'crash.reloading': 'Reloading…',
  'crash.reported': "The details were sent to us automatically, so you don't need to report it.",

  'startup.recovered': 'Tovrin closed unexpectedly and opened again. Everything you saved is still here.',
  'startup.safe':
    'Tovrin started safely, without backgrounds, soundscapes or stories. They come back the next time you open it.',
} as const;
