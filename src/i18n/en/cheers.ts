export const cheers = {
  // Headings in the list of messages.
  'cheer.cat.fun': 'Fun',
  'cheer.cat.encouragement': 'Encouragement',
  'cheer.cat.humor': 'Light humor',
  'cheer.cat.appreciation': 'Appreciation',
  'cheer.cat.celebration': 'Celebration',
  'cheer.cat.checkin': 'Check-in',

  // What one friend says to another, in one short line. Each reads it in their own language. The emoji stays at the
  // end.
  'cheer.msg.fun1': 'You + focus = unstoppable today! 🚀',
  'cheer.msg.fun2': 'Sending you a little burst of good vibes ✨',
  'cheer.msg.fun3': "Plot twist: today's going to be a great one 🎬",
  'cheer.msg.enc1': "You've got this, one step at a time 💪",
  'cheer.msg.enc2': 'Proud of you for showing up today 🙌',
  'cheer.msg.enc3': 'Small progress is still progress, so keep going 🌱',
  'cheer.msg.hum1': 'Your tasks called. They miss you 😄',
  'cheer.msg.hum2': 'Break time! The couch will still be there later 🛋️',
  'cheer.msg.hum3': 'Future you is already thanking present you 😉',
  'cheer.msg.app1': 'Thanks for being such a great focus buddy 🙏',
  'cheer.msg.app2': 'You make this whole grind more fun 🤝',
  'cheer.msg.app3': 'Grateful to have you in my corner ❤️',
  'cheer.msg.cel1': 'Look at that streak go. Amazing! 🔥',
  'cheer.msg.cel2': 'Big win! You earned a happy dance 🕺',
  'cheer.msg.cel3': 'Milestone unlocked. So proud of you 🏆',
  'cheer.msg.chk1': 'Thinking of you, hope today is treating you kindly 🌤️',
  'cheer.msg.chk2': "How's it going? Here if you need a boost 🫶",
  'cheer.msg.chk3': "Don't forget to breathe and sip some water 💧",

  // A dialog: the message, the tick box, and the pet's face when it brings the message.
  'cheer.dialog.choose': 'Send {name} a cheer',
  'cheer.dialog.deliver': 'Have my Tovrin deliver it in person',
  'cheer.dialog.face': "Tovrin's face on arrival",

  // The button; for a while after a cheer it says when the next can be sent. {time} = "12m 05s".
  'cheer.send': 'Send cheer',
  'cheer.cooldown': 'Next cheer available in {time}',
  // {lang} is a language by its own name.
  'cheer.langNote': '{name} will receive your message in their own language: {lang}.',
  'cheer.ignore': 'Ignore',
  'cheer.close': 'Close',

  // The friend's message follows below.
  'cheer.drawer.title': '{name} sent you a cheer',
  'cheer.sentYou': '{name} sent you a cheer:',
  // Two buttons: read the message, or have the pet bring it.
  'cheer.drawer.short': 'Short message',
  'cheer.drawer.full': 'Full message',
  'cheer.courier.from': 'From {name}',
  // A button.
  'cheer.deliver.later': 'Respond later',
  // A number follows: "Previous cheers (3)".
  'cheer.history.title': 'Previous cheers',
  'cheer.history.empty': 'No cheers with this friend yet.',
  // Who cheered whom.
  'cheer.dir.sent': 'You → {name}',
  'cheer.dir.received': '{name} → You',

  // What became of a cheer. {reply} is one of the answers below, with its emoji.
  'cheer.hist.theyReplied': '{name} replied: {reply}',
  'cheer.hist.youReplied': 'You replied: {reply}',
  'cheer.hist.theyDidntReply': "{name} didn't respond",
  'cheer.hist.youDidntReply': "You didn't respond",
  'cheer.hist.awaitingThem': 'Waiting for {name} to respond',
  'cheer.hist.awaitingYou': "You haven't responded yet",

  // Faces that the pet can make.
  'cheer.face.delighted': 'Delighted',
  'cheer.face.excited': 'Excited',
  'cheer.face.focus': 'Focused',
  'cheer.face.laugh': 'Laughing',
  'cheer.face.neutral': 'Neutral',
  'cheer.face.sad': 'Sad',
  'cheer.face.sleepy': 'Sleepy',
  'cheer.face.surprised': 'Surprised',
  'cheer.face.wink': 'Wink',

  // The friend answers, through short buttons. The emoji stays at the end.
  'cheer.reply.thanks': 'Thanks! 🙏',
  'cheer.reply.haha': 'Haha 😄',
  'cheer.reply.letsGo': "Let's go! 🚀",
  'cheer.reply.onIt': 'On it! 💪',
  'cheer.reply.gotIt': 'Got it 👍',
  'cheer.reply.agreed': 'Agreed! 💯',
  'cheer.reply.loveIt': 'Love it! ✨',
  'cheer.reply.heart': 'Sending love ❤️',
  'cheer.reply.neededThat': 'Needed that 🙏',
  'cheer.reply.meansALot': 'Means a lot 🥹',
  'cheer.reply.youToo': 'You too! 🤝',
  'cheer.reply.imGood': "I'm good, thanks 🙂",
} as const;
