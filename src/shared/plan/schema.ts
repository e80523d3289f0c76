/**
 * Two texts for chatbots. They are never translated: a chatbot that writes a plan has to copy their words as they
 * stand. The check of a pasted text knows a prompt by the words "THE SCHEMA".
 */

export const PLAN_SCHEMA = `THE SCHEMA — a Tovrin plan. Copy these names exactly as written.

  {
    "tovrin": { "plan": 1 },
    "projects": [
      { "name": "Thesis", "color": "#7c83ff" },
      { "name": "Home" }
    ],
    "tags": [
      { "name": "writing", "color": "#38bdf8" },
      { "name": "admin" }
    ],
    "recurring": [
      {
        "title": "Write the next chapter",
        "project": "Thesis",
        "tags": ["writing"],
        "priority": "medium",
        "repeat": {
          "every": "week",
          "weekdays": ["mon", "tue", "wed", "thu", "fri"]
        },
        "steps": [
          { "title": "Read yesterday's pages", "minutes": 15 },
          { "title": "Write", "minutes": 75 },
          { "title": "Note where to go on", "minutes": 10 }
        ]
      },
      {
        "title": "Plan the seminar",
        "project": "Thesis",
        "minutes": 20,
        "repeat": { "every": "week", "weekdays": ["fri"] },
        "periods": [
          { "from": "2027-10-04", "to": "2027-12-17" },
          {
            "from": "2028-01-10",
            "to": "2028-03-24",
            "repeat": {
              "every": "week",
              "weekdays": ["tue"]
            },
            "minutes": 15
          }
        ]
      },
      {
        "title": "Run",
        "minutes": 45,
        "repeat": {
          "every": "week",
          "weekdays": ["mon", "wed", "fri"],
          "at": ["07:00"]
        }
      }
    ]
  }

  Plain JSON throughout: no comments, no trailing commas, straight double quotes.

FIELDS
  "tovrin"      required, exactly { "plan": 1 }. It is what marks the file as a plan.
  "projects"    a list. Each row: "name" (required), "color", "archive".
  "tags"        a list. Each row: "name" (required), "color". Tags cannot be archived,
                so never put "archive" on a tag, not even set to false.
  "recurring"   a list of the things I do on a repeating schedule. Each row:
    "title"     required.
    "project"   the name of a project, never an id. A name I don't have yet is created.
    "tags"      a list of tag names. Names I don't have yet are created.
    "color"     optional, the task's accent colour.
    "minutes"   the length of one block of work, 1 to 90. Only on a task without "steps".
    "priority"  "low", "medium" or "high". Leave it out for no priority.
    "repeat"    required on every new recurring task, see below.
    "periods"   optional, the stretches of calendar the task runs for, see below.
    "steps"     what the task is made of, each { "title", "minutes", "tags" }. Tovrin
                adds their minutes up: 40, 40 and 40 make a two-hour task, and that is
                how anything longer than 90 minutes is written. Every step is a block
                of work of its own, so 1 to 90 applies to each of them.
    "archive"   optional, true retires the task.

  A "name" has at most 40 characters, a "title" at most 200. List every project and
  every tag once. At most 200 projects and 200 tags in all. A "color" is a six-digit
  hex colour like "#7c83ff", never "#78f", a colour word or rgb().

"repeat" — exactly one of these four, each with an optional "at":
  { "every": "day" }
  { "every": "days", "n": 3 }                       "n" from 2 to 60
  { "every": "week", "weekdays": ["mon", "thu"] }   see the seven words below
  { "every": "month", "day": 1 }                    "day" from 1 to 31

  The weekdays are exactly "mon", "tue", "wed", "thu", "fri", "sat", "sun": lowercase,
  and in no other language.

  "at" lists times of day on a 24-hour clock, like ["07:00", "19:30"]. The task is put in
  the day's list once for each time, so two times put it there twice. Without "at" there
  is one copy with no particular time.

"periods" — optional. Without it the task repeats for as long as I keep it.
  Each is { "from", "to" } with dates written YYYY-MM-DD. Both ends are included, and
  either may be left out to keep that side open. Periods may not overlap one another.
  A period may carry its own "repeat", "minutes" or "priority". They win while it runs,
  so one task can meet on Fridays in one term and on Tuesdays in the next.
  Use real dates from my calendar, not the ones above, and no period that has ended.

NEVER IN THIS FILE
  "tasks"       one-off to-dos. Tovrin fills its own Today and Tomorrow lists.
  "timeOff"     days off, holidays, leave.
  Either word anywhere in the file, as a key, makes Tovrin refuse the whole file.`;

/**
 * `buildPlanPrompt` puts this only into a review, right after the sentence that leads to it. The
 * example agrees with itself and with the schema's example, so change them together: July 6 to
 * October 3 with both ends is 26 + 31 + 30 + 3 = 90 days, the longest stretch that the text
 * allows, and the 26 and 11 of "Run" return in the advice on how to read the numbers. "Thesis",
 * "writing" and "Run" are names from the schema's example. The key names have to match those of
 * the history that `buildPlan` writes.
 */
export const PLAN_HISTORY = `THE HISTORY BLOCK — read it, never write it. Only some files have one.

  "history": {
    "from": "2027-07-06",
    "to": "2027-10-03",
    "days": [
      { "date": "2027-10-01", "focusMinutes": 95, "done": 4 }
    ],
    "projects": [
      { "name": "Thesis", "minutes": 2140 }
    ],
    "tags": [
      { "name": "writing", "minutes": 1310 }
    ],
    "recurring": [
      { "title": "Run", "scheduled": 26, "done": 11 }
    ]
  }

WHAT THE NUMBERS MEAN
  "from", "to"  the stretch covered: up to the last 90 days, ending on the export day.
  "days"        one row per day on which something happened. "focusMinutes" is time the
                timer measured, not time I planned; "done" is how many tasks I finished.
                A day without a row is a day without a record.
  "projects"    measured minutes per project across the stretch, and "tags" the same per
                tag. They do not add up to the days, and that is no error: time on a task
                without a tag is in no tag, and time on the plain timer in no project.
  "recurring"   "scheduled" is how often a task with that title stood in a day's list,
                "done" how many of those I finished. One without a row has no record in
                the stretch: it is new, or its title has changed.

HOW TO READ IT
  Use the numbers to measure the plan, not to grade me. A task I managed 11 times out of
  26 needs a smaller ask or a different day, not a firmer tone.
  A gap is not a failure. Tovrin has time off, and this summary does not show it, so a
  quiet stretch may be planned rest. If a gap matters, ask me about it; assume nothing.
  Never put a "history" block in the file you write back. Tovrin ignores it on the way in
  and writes my history only from what I do.`;
