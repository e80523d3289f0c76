export const account = {
  // The title of a card in the settings. Below it, labels of its lines; "Change …" is the tooltip of a pencil.
  'account.title': 'Tovrin account',

  'account.field.name': 'Full name',
  'account.field.email': 'Email',
  'account.field.phone': 'Phone',
  'account.field.editEmail': 'Change your email on the website',
  'account.field.editPhone': 'Change your phone on the website',

  // In place of an email or a phone number.
  'account.notSet': 'Not set',
  // A button, and its tooltip.
  'account.deleteAccount': 'Delete account',
  'account.deleteAccountHint': 'Delete your account and its data. You have 30 days to change your mind.',

  // A dialog that begins here and ends with account.delete.done.close. Where its texts say "Cancel deletion",
  // "Delete my account" or "Keep my account", they name the buttons deletion.cancel, account.delete.confirm and
  // account.delete.keep: use the same words.
  'account.delete.title': 'Delete your account',
  'account.delete.what':
    'This deletes your Tovrin account and what it keeps on our server: your synced tasks and progress, your friends, and your place in study groups.',
  'account.delete.grace':
    'Nothing is deleted straight away. For {days} days you can change your mind: sign in again and press Cancel deletion, or use the link in the email we send you.',
  // In the texts of this file {email} is eight dots while the user streams.
  'account.delete.codeEmail': 'To make sure it is you, we email a 6-digit code to {email}.',
  'account.delete.codePhone': 'To make sure it is you, we text a 6-digit code to your phone.',
  'account.delete.sendCode': 'Send code',
  'account.delete.keep': 'Keep my account',
  // {minutes} is a number like 10 or 15.
  'account.delete.sentEmail': 'We emailed a 6-digit code to {email}. It expires in {minutes} minutes.',
  'account.delete.sentPhone': 'We texted a 6-digit code to your phone. It expires in {minutes} minutes.',
  'account.delete.lastWarning':
    'When you press Delete my account, your account is scheduled for deletion and this computer signs out.',
  'account.delete.confirm': 'Delete my account',
  'account.delete.deleting': 'Deleting…',
  'account.delete.done.title': 'Your account is scheduled for deletion',
  // {date}: "8 September 2026", as the language writes it.
  'account.delete.done.when': 'It will be deleted for good on {date}. This computer is signed out.',
  'account.delete.done.cancel':
    'Changed your mind? Before then, sign in again and press Cancel deletion at the top of the window, or use the Keep my account link in the email we sent you.',
  // A button: closes the dialog.
  'account.delete.done.close': 'Done',
  'account.delete.already':
    'Your account is already scheduled for deletion on {date}. To keep it, press Cancel deletion at the top of the window.',
  'account.delete.close': 'Close',
  'account.delete.unavailable':
    'Deleting your account in the app is not available on this server yet. You can delete it on the website instead.',
  // A button beside the text above.
  'account.delete.openWebsite': 'Open the website',
  'account.delete.error.throttled': 'Too many tries just now. Wait a minute, then try again.',
  'account.delete.error.noContact': 'There is no verified email or phone on this account to send a code to.',
  'account.delete.error.signedOut': 'This computer is no longer signed in. Sign in again to delete your account.',
  'account.delete.error.unknown': 'Something went wrong. Please try again.',

  // Tooltip of a pencil.
  'account.name.edit': 'Edit name',
  'account.name.first': 'First name',
  'account.name.last': 'Last name',
  // Tooltips of ✓ and ✕ beside what is edited, in other lines of the card too.
  'account.name.save': 'Save',
  'account.name.cancel': 'Cancel',
  'account.name.error': 'Could not update your name.',
  'account.name.profanity': "Let's keep it friendly. Please choose a different name.",

  // A toast, and a box above the sign-in form.
  'account.signedOut.device':
    'You were signed out on this computer because your account was signed in on another device, or this computer was removed from your devices.',
  'account.signedOut.expired':
    'You were signed out on this computer because it had not been used for a while or was removed from your devices.',

  // Labels of fields and tooltips of the eye in the password's.
  'account.email': 'Email',
  'account.password': 'Password',
  'account.showPassword': 'Show password',
  'account.hidePassword': 'Hide password',
  // Buttons.
  'account.signIn': 'Sign in',
  'account.signOut': 'Sign out',

  // A form in the card: its title, the line below, then its fields and buttons.
  'account.setpw.title': 'Set a password',
  'account.setpw.desc':
    'You signed up without a password. Add one to sign in with email/phone + password. Codes still work too.',
  'account.setpw.sendCode': 'Send code',
  'account.setpw.sendNewCode': 'Send a new code',
  'account.setpw.sending': 'Sending…',
  'account.setpw.saving': 'Saving…',
  'account.setpw.sentEmail': 'We emailed you a 6-digit code. Enter it with your new password.',
  'account.setpw.sentPhone': 'We texted you a 6-digit code. Enter it with your new password.',
  'account.setpw.code': '6-digit code',
  'account.setpw.newPw': 'New password',
  'account.setpw.confirmPw': 'Confirm new password',
  'account.setpw.submit': 'Set password',
  // Not shown at present.
  'account.setpw.mismatch': 'The passwords don’t match.',
  'account.setpw.sendFail': "Couldn't send a code. Try again.",
  'account.setpw.fail': "Couldn't set your password. Try again.",
  'account.setpw.throttled': 'Too many attempts in a short time. Please wait a minute, then try again.',

  // A tooltip that says in full what account.2fa.label shortens.
  'account.2fa.title': 'Two-factor authentication',
  'account.2fa.desc': 'Require a one-time code at sign-in, on top of your password.',
  // The state of cloud sync and of two-factor: "On" must agree with both, or with neither.
  'account.badge.on': 'On',
  'account.badge.off': 'Off',
  'account.sync.label': 'Cloud sync',
  // Tooltip of a pencil.
  'account.sync.edit': 'Change cloud sync',

  // The short label of a line with little room.
  'account.2fa.label': '2FA',
  // Tooltip of a pencil. "Two-factor" is short for account.2fa.title, here and below.
  'account.2fa.edit': 'Change two-factor',
  // A form: its title and, once a password is set, the line below it.
  'account.2fa.enableTitle': 'Turn on two-factor',
  'account.2fa.afterPwNote': 'Password set. Now confirm two-factor to turn it on.',
  // Read aloud only: names the choice between the two below.
  'account.2fa.channel': 'Send my codes by',
  'account.2fa.viaEmail': 'Email',
  'account.2fa.viaPhone': 'Phone (SMS)',
  'account.2fa.sendCode': 'Send code',
  'account.2fa.sendNewCode': 'Send a new code',
  'account.2fa.enableSentEmail': 'We emailed you a 6-digit code. Enter it to turn on two-factor.',
  'account.2fa.enableSentPhone': 'We texted you a 6-digit code. Enter it to turn on two-factor.',
  'account.2fa.code': '6-digit code',
  'account.2fa.turnOn': 'Turn on two-factor',
  // Tooltip of ✓ beside the field account.2fa.confirmPw.
  'account.2fa.turnOff': 'Turn off two-factor',
  // Not shown at present, like the one below.
  'account.2fa.onEmail': 'On, with codes by email',
  'account.2fa.onPhone': 'On, with codes by text',
  // The label of a password field: "it" is two-factor.
  'account.2fa.confirmPw': 'Confirm your password to turn it off',
  'account.2fa.ineligible': 'Set a password and verify an email or phone to use two-factor.',
  'account.2fa.fail': 'Something went wrong. Try again.',
  // The second step of a sign-in: a line above the field for the code, then buttons.
  'account.2fa.sentEmail': 'We emailed you a 6-digit code to finish signing in.',
  'account.2fa.sentPhone': 'We texted you a 6-digit code to finish signing in.',
  'account.2fa.verify': 'Verify and sign in',
  'account.2fa.resend': 'Send a new code',
  'account.2fa.usePhone': 'Text it to me instead',
  'account.2fa.useEmail': 'Email it to me instead',
  'account.2fa.back': 'Back',

  // Buttons; the second is a link.
  'account.createAccount': 'Create account',
  'account.forgotPassword': 'Forgot password?',
  // Stands alone on a line between the sign-in form and the buttons of Google and Apple.
  'account.or': 'or',
  // Tooltips of two buttons that show only the company's name.
  'account.continueGoogle': 'Continue with Google',
  'account.continueApple': 'Continue with Apple',
  'account.signingIn': 'Signing in…',
  'account.signingOut': 'Signing out…',
  'account.openingBrowser': 'Opening your browser…',
  // "There" is the browser.
  'account.browserHint': 'Finish signing in there, then come back to Tovrin.',

  'account.error.network': 'Couldn’t reach the Tovrin server right now. Please try again in a moment.',
  'account.error.timeout': 'That took too long. Check your connection and try again.',
  'account.error.credentials': 'That email or password doesn’t match. Please try again.',
  'account.error.server': 'Something went wrong on our end. Please try again in a moment.',
  'account.error.unknown': 'Couldn’t sign you in. Please try again.',
  // Not shown at present.
  'account.error.missing': 'Fill in both fields first.',
  'account.error.emailMissing': 'Enter your email.',
  'account.error.passwordMissing': 'Enter your password.',
  'account.error.otp': 'That code is incorrect or expired. Please try again.',
  'account.error.codeSpent': 'Too many wrong tries for this code. Please request a new one.',

  // Three tabs side by side, in a third of a narrow window each: ways to sign in. Keep them short.
  'account.tab.emailCode': 'Email code',
  'account.tab.phoneCode': 'Phone code',
  'account.tab.password': 'Password',

  'account.phone': 'Phone number',
  // The button before the phone number (read aloud only), its list's search field ("code" is +31), and what the list
  // says when it finds nothing.
  'account.country': 'Country',
  'account.searchCountry': 'Search country or code…',
  'account.noMatches': 'No matches',
  'account.sendCode': 'Send code',
  // Read aloud only: names the six boxes for the digits.
  'account.codeLabel': 'Code',
  // Not shown at present.
  'account.codePlaceholder': '6-digit code',
  // Tooltip of ✕ in a field: empties it.
  'account.clearField': 'Clear',
  'account.codeHintEmail':
    'If an account associated with this email exists, we sent a code to it. Enter it here when you receive it.',
  'account.codeHintPhone':
    'If an account associated with this number exists, we sent a code to it. Enter it here when you receive it.',
  // Not shown at present.
  'account.tryAgainIn': 'Try again in {n}s',
  'account.verify': 'Verify',
  'account.resend': 'Resend code',
  // In the place of "Resend code" for a minute. {n} counts seconds down: "Resend in 59s".
  'account.resendIn': 'Resend in {n}s',

  'account.error.phoneMissing': 'Enter your phone number.',
  'account.error.codeMissing': 'Enter the code.',
  'account.error.notSignedIn': 'Not signed in.',
  'account.error.offline': 'You appear to be offline.',
  'account.error.networkShort': 'Network error.',

  // A box for people without an account, with a button.
  'account.signupBox.title': 'New to Tovrin?',
  'account.signupBox.body': 'Create your account right here. It takes about a minute.',
  'account.signupBox.cta': 'Create your account',

  // A short notice after a sign-in.
  'account.signedIn': 'Signed in. Welcome back!',
  // The line under account.title while nobody is signed in.
  'account.hint': 'Sign in to sync your progress and focus with friends.',
  'account.offline': 'You’re offline, so these are the details we last saw.',

  // Rules under a new password, each with a tick or a cross. The first goes on with a count: " (8 / 12)".
  'pw.rule.length': 'At least 12 characters',
  'pw.rule.mixedCase': 'Mix of upper and lower case',
  'pw.rule.number': 'At least one number',
  'pw.match': 'Passwords match',
  'pw.noMatch': "Passwords don't match",

  // {terms}, {privacy} and {eula} become links with the three labels below, exactly as these stand there: articles
  // and cases around them have to fit.
  'legal.acceptLine': 'By continuing you confirm that you are 18 or older and agree to our {terms} and {privacy}.',
  'legal.termsLink': 'Terms of Service',
  'legal.privacyLink': 'Privacy Policy',
  'legal.eulaLink': 'EULA',
  'legal.welcomeLine': 'Tovrin is for people 18 and older. By using it you accept the {eula} and {privacy}.',
  // A dialog that stays until the box is ticked or the user signs out.
  'legal.gate.title': 'A quick confirmation',
  'legal.gate.body': 'Tovrin is for people 18 and older. Please confirm once to keep using your account.',
  'legal.gate.checkbox': 'I am 18 or older and I agree to the {terms} and {privacy}.',
  'legal.gate.continue': 'Continue',
  'legal.gate.signOut': 'Sign out',

  // Read aloud only: one of the six boxes of a code. {n} is 1 to 6.
  'otp.digitLabel': 'Digit {n}',

  // The title of the form, and the line below it.
  'signup.title': 'Create your account',
  'signup.hint': 'We’ll email you a code, then ask for your name.',
  // A link.
  'signup.haveAccount': 'Already have an account? Sign in',

  'signup.error.emailInvalid': 'That doesn’t look like an email address.',

  'signup.exists': 'There is already a Tovrin account for this email.',
  'signup.codeSent': 'We sent a 6-digit code to {email}. Enter it here.',
  // A link.
  'signup.changeEmail': 'Use a different email',
  // Two sentences above the fields for the name. The program asks, not the pet.
  'signup.aboutHint': 'Email confirmed. What should we call you?',
  'signup.firstName': 'First name',
  'signup.lastName': 'Last name (optional)',
  'signup.creating': 'Creating your account…',

  'signup.error.firstName': 'Enter your first name.',
  'signup.error.expired': 'That took too long and the sign-up timed out. Please start again with a new code.',
  'signup.error.tooMany': 'Too many tries. Please wait a minute and try again.',
  'signup.error.unknown': 'Couldn’t create your account. Please try again.',

  'signup.unavailable':
    'Creating an account in the app isn’t available right now. You can create one on the website, then sign in here.',
  // On a picture in a story: a small label beside a present.
  'signup.invite.link': 'Got an invite link? It’s waiting for you',

  // A banner at the top of the window. Its button's name stands in other texts: see account.delete.title.
  'deletion.title': 'Your account is scheduled for deletion.',
  // {date}: "8 September 2026".
  'deletion.body':
    'It’ll be permanently deleted on {date}. Cancel to keep your account, or sign out to let it go ahead.',
  'deletion.cancel': 'Cancel deletion',
} as const;
