/*
 * Prints the same store values, open dialog and local storage three times: before some stopped
 * focus is credited, right after it, and after another reload, so that what lasts can be told from
 * what the page only held.
 */
import { open, sleep } from './.cer.mjs';

const a = await open();
const { page } = a;
const see = () =>
  page.evaluate(() => {
    const s = useTovrin.getState();
    return [
      s.tourSeen,
      s.minimalist,
      s.minimalistShow.growth,
      s.tierCeremony,
      s.levelCeremony,
      s.progression?.overallLevel,
      s.bottomSheetCount,
      s.attended,
      s.cofocus.session,
      s.strangerPhase,
      document.querySelector('[role=dialog]')?.ariaLabel,
      JSON.stringify(localStorage),
    ];
  });
await page.evaluate(() =>
  window.api.prefs.set({
    tourSeen: true,
    minimalist: true,
    minimalistShow: { growth: true, glories: false, sky: false },
  }),
);
// The preferences set above are in place when the page starts again.
await page.reload();
await sleep(1500);
await page.keyboard.press('Escape');
console.log(await see());
await page.evaluate(() => window.api.progression.creditStoppedFocus(3600));
console.log(await see());
await page.reload();
await sleep(1500);
await page.keyboard.press('Escape');
await sleep(1500);
console.log(await see());
await a.close();
