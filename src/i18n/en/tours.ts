export const tours = {
  // Tours: small cards that point at one thing after the other, each with a title and a text. These are their
  // buttons; "Skip" ends the tour.
  'tour.next': 'Next',
  'tour.done': 'Got it',
  'tour.skip': 'Skip',
  'tour.back': 'Back',
  // The tour of the main window. Where a text of this file names a button, a tab or a page, use the words that stand
  // there: here the tabs tab.focus, tab.today and tab.tomorrow.
  'tour.focusTitle': 'Focus',
  'tour.focusBody': 'This is home. Tovrin sits with you here while the timer runs.',
  'tour.todayTitle': 'Today',
  'tour.todayBody': 'Your tasks for today live here. Break them into small steps, and focus on one at a time.',
  'tour.growthTitle': 'Your growth',
  'tour.growthBody': 'Today’s focus time and finished tasks. Tap it to see how you and Tovrin are growing.',
  'tour.settingsTitle': 'Everything else',
  'tour.settingsBody':
    'The menu holds your projects, history, charts and settings. Switch on wellbeing nudges there if you’d like some.',
  'tour.focusControlsTitle': 'Start when you’re ready',
  // − and + are buttons. "Focus" and "Break" are timer.focus and timer.break.
  'tour.focusControlsBody':
    'Set the length with − and +, switch between Focus and Break, then press Start. That’s all it takes.',
  'tour.logBreakTitle': 'Log what you did',
  'tour.logBreakBody': 'Took a break, went for a walk, or saw a friend? Open this bar and tell Tovrin. It all counts.',
  'tour.tomorrowTitle': 'Tomorrow',
  'tour.tomorrowBody': 'Put tomorrow’s plans here so they’re off your mind. They move to Today on their own.',
  'tour.popoutTitle': 'Pop out',
  'tour.popoutBody': 'Shrink Tovrin into a small floating companion that stays on top while you work in other apps.',

  // The tour of the page Today.
  'todaytour.addTitle': 'Add a task',
  'todaytour.addBody': 'Type what you want to do and press Enter. One line is plenty. You can flesh it out below.',
  'todaytour.taskTitle': 'Your task',
  'todaytour.taskBody':
    "Here it is. Tap the title to expand or collapse the card, and tick the box on the left once it's done.",
  'todaytour.timeTitle': 'Set a time, then focus',
  'todaytour.timeBody':
    "Put a rough number of minutes on it, then press the Focus button to start focusing with Tovrin. A time on it makes it less likely you'll put it off.",
  'todaytour.timeChunksTitle': 'Each step has its own time',
  'todaytour.timeChunksBody':
    "With steps, the minutes and the Focus button sit on each one. Press it to focus on just that step with Tovrin. Timed steps make it even less likely you'll put it off.",
  'todaytour.actionsTitle': 'Tools for this task',
  // The entries of a task's menu, which today.ts has.
  'todaytour.actionsBody':
    'Beyond the time and the Focus button, you can pick a project here. The menu at the end does the rest: set a priority, pick a colour, add an alarm, save the task as a recurring one, duplicate it, send it to Tomorrow, or delete it.',
  'todaytour.stepsTitle': 'Break it into steps',
  // "Suggest steps" is the button today.suggestSteps.
  'todaytour.stepsBody':
    'Add small steps to a task here, or use the Suggest steps button to have Tovrin suggest them. Optional, and it works with your own AI key or ours.',
  'todaytour.headerTitle': 'Recurring tasks & history',
  'todaytour.headerBody':
    'The recurring icon opens your recurring tasks, which come back on the days you pick. The history icon looks back at past days, and lets you re-add anything.',

  // The title of a task that the tour makes up when there is none, and that the user may keep.
  'todaytour.example.title': 'Prepare presentation for Chapter 10 of Biology',

  // Not shown at present, down to growthCoach.done.
  'growthCoach.skip': 'Skip',
  'growthCoach.next': 'Next',
  'growthCoach.prev': 'Back',
  'growthCoach.done': 'Got it',

  // The tour of the page Growth. "The ?" is the help button at the top of a page, here and below.
  'growthCoach.s1.title': 'Your Growth page',
  'growthCoach.s1.body':
    'Everything here mirrors what you actually did: real focus and rest, no grinding. Tap the ? any time for the full picture.',
  'growthCoach.journey.title': 'Your journey',
  'growthCoach.journey.body':
    'Your level and title live here. Open it to see your whole journey: every stage ahead and how far you have already come.',
  'growthCoach.s2.title': 'Your all-time stats',
  'growthCoach.s2.body':
    'A lifetime snapshot: focus hours, sessions, tasks and days together.\nYour streak is your run of days with at least 15 minutes of focus.\nStreak freezes bank as you focus. Each one bridges a missed day, so the streak survives.',
  'growthCoach.s3.title': 'Energy is daily',
  'growthCoach.s3.body':
    'Energy starts full each morning. Focusing uses it up; breaks and rest restore it. Below 35% Tovrin reads as tired: a sign to pause, not push. It resets tomorrow.',
  'growthCoach.s4.title': 'The five aspects',
  // The five names are those of track.mind and its neighbours, each on a line of its own. The "radar" is a chart
  // with five corners.
  'growthCoach.s4.body':
    "Each grows from a real part of your life. Balance matters more than maxing any one:\nMind: your focus time\nBody: movement and wellbeing nudges\nDiscipline: showing up day after day\nBond: days spent with Tovrin\nSocial: real-life time with people you love\nA round radar means you're in balance.",

  // The tour of the page Sky.
  'skyCoach.s1.title': 'Your sky',
  'skyCoach.s1.body':
    'Every day has a sky of its own. It starts out dark, and what you do lights it up, one star at a time.',
  'skyCoach.s2.title': 'Tonight’s sky',
  'skyCoach.s2.body':
    "As the stars gather, faint lines connect them and slowly reveal a hidden shape. Some days it completes, many days it won't. Either way, each new day begins a fresh one.",
  // Also the title of a list.
  'skyCoach.s3.title': 'The day’s stars',
  'skyCoach.s3.body':
    'Here you can see what lit each star: a focus session, a finished task, a break, a friend’s cheer. Every kind of moment counts.',
  // Named as in constellation.galleryLabel.
  'skyCoach.s4.title': 'Gallery of Greatness',
  'skyCoach.s4.body':
    'Past skies are kept here, each with its own constellation. You can name them and write down what the day was like.',
  'skyCoach.s5.title': 'Skies you fill together',
  'skyCoach.s5.body': 'Some skies are too big for one person. Fill one with a friend, or with your whole study group.',

  // The tour of the page Time off. "Regular": the same days each week.
  'timeoffCoach.s1.title': 'Time off',
  'timeoffCoach.s1.body':
    'Rest is part of a healthy routine, not a gap in it. Tell Tovrin you need a break and your streak stays safe while the app goes quiet. No nudges, no pressure.',
  'timeoffCoach.s2.title': 'Regular time off',
  'timeoffCoach.s2.body':
    'Your weekly rhythm: pick up to two standing days off and Tovrin honours them every week. You can also correct last week once, by hand.',
  'timeoffCoach.s3.title': 'Irregular time off',
  'timeoffCoach.s3.body':
    'A one-off leave for a trip, an illness, or a breather. Add a date range before or after the fact, and the empty days are covered.',
  'timeoffCoach.s4.title': 'Calendar',
  'timeoffCoach.s4.body':
    'A month-at-a-glance overview of your time off, the focus you have already put in, and what is coming up.',

  // Short tours of the pages History, Recurring tasks, Projects, Tags and Study groups.
  'historyCoach.s1.title': 'This is your History',
  'historyCoach.s1.body':
    'Every task you finish (or leave unfinished) lands here, grouped by the day it happened. It’s a record, not a punishment. Open it when you want to look back, not to feel behind. Tap the ? up top any time for the full rundown.',
  'historyCoach.s2.title': 'Filter by project or tag',
  // "Thesis" and "Deep Work" are examples of what users call a project and a tag; "Thesis" comes again below.
  'historyCoach.s2.body':
    'Narrow the list to one project, one tag, or a mix. Handy for "everything I did for Thesis last month" or "every tagged Deep Work block".',

  'templatesCoach.s1.title': 'Recurring tasks',
  'templatesCoach.s1.body':
    'A recurring task spawns a fresh copy into Today on the days you pick, so you never retype it. Edit it here and every future copy follows, while the ones already in Today or History stay as they were. Tomorrow shows them as a read-only preview to plan around. Tap the ? up top any time for the full rundown.',
  'templatesCoach.s2.title': 'Filter by project or tag',
  'templatesCoach.s2.body':
    'Narrow the list to one project, one tag, or a mix. Handy when you have lots of recurring tasks.',

  'projectsCoach.s1.title': 'Projects group your work',
  'projectsCoach.s1.body':
    'Think of a project as a bucket: "Thesis", "Move house", "Tovrin". Tasks and recurring tasks live in one so you can focus on a single stream of work at a time. Tap the ? up top any time for the full rundown.',
  'projectsCoach.s2.title': 'Your default project',
  'projectsCoach.s2.body':
    'Anything you don’t file elsewhere lands in the default project. You can rename it (with the pencil), but it can’t be deleted or archived. Click any project row to open it and see its recurring tasks and history side by side, plus quick-add straight into it.',
  'projectsCoach.s3.title': 'The two numbers',
  // "Recurring · history" describes a small badge with two numbers: "3 · 12".
  'projectsCoach.s3.body':
    'Each project shows recurring · history: how many recurring tasks belong to it, and how many finished tasks it’s collected. A quick read on which projects are active vs. dormant.',

  'tagsCoach.s1.title': 'Meet tags',
  'tagsCoach.s1.body':
    'Tags are simple labels you can add to a whole task, or to a single subtask. A task lives in just one project, but it can carry as many tags as you like, so a tag pulls related work together from across all your projects. Tap the ? up top any time for more.',

  'groupsCoach.s1.title': 'Study groups',
  'groupsCoach.s1.body':
    'Study groups are small circles that focus together. You share goals, meet in focus rooms, and see each other’s progress.',
  'groupsCoach.s2.title': 'Join one, or start your own',
  'groupsCoach.s2.body':
    'Got a code or a link? Enter it here to join. Or create a group of your own, and invite the people you like to focus with.',

  // The tour of a study group's page.
  'groupDetailCoach.visibility.title': 'Private or public',
  'groupDetailCoach.visibility.body':
    "This tag shows the group's type. A private group is invite-only: friends join with the code or a direct invite, and it stays off the public list. A public group is discoverable by region, so anyone can find and join it. The owner controls it from the group's Settings.",
  'groupDetailCoach.goals.title': 'Shared goals',
  'groupDetailCoach.goals.body':
    "Daily, weekly and monthly focus targets the whole group chips away at together. The bar fills with everyone's focus (your own slice in violet) and shows the time left and how many periods you've hit. A friendly rally point, never a quota.",
  'groupDetailCoach.commitment.title': 'Your commitment',
  'groupDetailCoach.commitment.body':
    "A gentle promise to yourself: how much you aim to focus this week, and optionally each day. Set it with the pencil, then watch your bars fill as you focus. It's personal and low-pressure, just your own pace to keep.",
  'groupDetailCoach.tabs.title': 'Getting around',
  // The tabs are those of groups.tab.
  'groupDetailCoach.tabs.body':
    'These tabs move you through the group: Members, Focus sessions, Sky, Charts and Hall of Glory. You start on Members; tap along to explore the rest whenever you like.',
  'groupDetailCoach.sessions.title': 'Focus together',
  'groupDetailCoach.sessions.body':
    'Sessions are live rooms you join to focus alongside other members, one at a time. Hop in for a free focus, or bring a task checklist to tick off as you go.',
  'groupDetailCoach.members.title': "Who's here",
  'groupDetailCoach.members.body':
    "Everyone in the group, with how much they've focused and who's online or focusing right now. Tap any row to open their profile.",
  'groupDetailCoach.invite.title': 'Bring a friend',
  // The buttons groups.copy and groups.addFriend.
  'groupDetailCoach.invite.body':
    "Share the group's code with the Copy button, or use Add a friend to invite someone straight from your friends list.",
} as const;
