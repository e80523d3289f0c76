export const cofocus = {
  // A button on a friend, and the title of the dialog that it opens. Other texts name it as "Focus together session".
  'cofocus.title': 'Focus together',
  'cofocus.inviteHint': 'Invite a friend to a shared focus session. They have 5 minutes to accept.',
  'cofocus.history': 'Past sessions',
  'cofocus.noHistory': 'No shared sessions yet.',
  // A past session.
  'cofocus.minSession': '{n}m session',
  'cofocus.bothCompleted': 'Both finished the full session',
  // Two names, each with minutes.
  'cofocus.spentEach': '{from} {a}m · {to} {b}m',
  // Not shown at present.
  'cofocus.pickFriend': 'Pick a friend',
  'cofocus.sendInvite': 'Send invite',
  'cofocus.offlineDisabled': '{name} is offline right now. You can invite them when they are back.',
  // Not shown at present, as the next one.
  'cofocus.inviteSent': 'Invite sent',
  'cofocus.waitingFor': 'Waiting for {who}… {n}s',
  'cofocus.cancel': 'Cancel',
  // Not shown at present, as the next one.
  'cofocus.focusingWith': 'Focusing with {who}',
  'cofocus.leave': 'Leave session',
  'cofocus.inviteFrom': '{who} invites you to focus together for {n} min.',
  // Seconds; from a minute on, "expiresInTime" stands in its place, with {time} = "1m 05s".
  'cofocus.expiresIn': 'Expires in {n}s',
  'cofocus.accept': 'Accept',
  // Not shown at present.
  'cofocus.reject': 'Decline',
  'cofocus.invalid': 'This invite is no longer valid.',
  'cofocus.rejectWhy': 'Let them know why? (optional)',

  // The user speaks. The friend reads it inside notif.cofocusRejectedWhy, in their own language.
  'cofocus.reason.busy': 'I’m busy right now',
  'cofocus.reason.tired': 'Not up for focusing',
  'cofocus.reason.later': 'Let’s do it later',
  // Choices that open a field for the length; then what stands where nothing is chosen yet.
  'cofocus.reason.longer': 'Ask for a longer session…',
  'cofocus.reason.shorter': 'Ask for a shorter session…',
  'cofocus.reason.placeholder': 'Choose a reason…',

  'cofocus.finishFirst': 'Finish your current session first to accept.',
  'cofocus.respond': 'Respond',
  // Not shown at present, as the next one.
  'cofocus.declinePlain': 'Decline without a reason',
  'cofocus.closeDecline': 'Close and decline',
  'cofocus.proposeSend': 'Send',
  'cofocus.back': 'Back',
  // A card for the one who invited. {n} in seconds, but for "{n}-minute".
  'cofocus.joinTitle': '{who} is ready to focus',
  'cofocus.joinHint': 'Join to start the {n}-minute session together. The timer begins once you’re both in.',
  'cofocus.theyWaiting': '{who} is waiting. Join within {n}s.',
  'cofocus.join': 'Join',
  'cofocus.notNow': 'Not now',
  'cofocus.waitingTitle': 'Waiting for {who}…',
  'cofocus.waitingHint': 'The timer starts when they join. {n}s left.',
  'cofocus.cheerTitle': 'Nice session with {who}!',
  'cofocus.dismiss': 'Dismiss',
  // A small badge over a pet: its timer is paused. Short.
  'cofocus.inPause': 'In pause',
  'cofocus.expiresInTime': 'Expires in {time}',
} as const;
