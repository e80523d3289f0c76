export const nudges = {
  // Reminders in the settings, with the lines below them. The names stand in the welcome too.
  'nudge.name.water': 'Water',
  'nudge.name.posture': 'Posture',
  'nudge.name.eyeRest': 'Eye rest',
  'nudge.name.breathing': 'Deep breathing exercises',
  'nudge.name.standUp': 'Stand up',

  'nudge.desc.water': 'Gentle reminders to stay hydrated',
  'nudge.desc.posture': 'Sit up tall and let your shoulders drop',
  'nudge.desc.eyeRest': 'Rest your eyes with the 20-20-20 rule',
  'nudge.desc.breathing': 'A few slow breaths to settle',
  'nudge.desc.standUp': 'Get up and stretch for a moment',

  // The title of a notification with one of the texts below.
  'nudge.notifyTitle': 'A little nudge',
  // The user's answers: "I did it", or "later".
  'nudge.done': 'Done',
  'nudge.notNow': 'Not now',

  // The pet speaks, in a small bubble. Each time that the user answers "Not now", the next one comes: they get more
  // urgent.
  'nudge.water.t0': 'Time for a sip of water?',
  'nudge.water.t1': 'Quick fact: your brain is about 75% water. A sip?',
  'nudge.water.t2': 'Even mild dehydration can dent your focus and mood. Drink a little?',
  'nudge.water.t3': 'When you run low, headaches and brain fog creep in. A glass really helps',

  'nudge.posture.msg': 'Roll your shoulders back and sit up tall',
  'nudge.eyeRest.msg': 'Rest your eyes: look far away for 20s',
  'nudge.breathing.msg': 'Take a few slow, deep breaths',
  'nudge.standUp.msg': 'Stand up and stretch for a moment',
} as const;
