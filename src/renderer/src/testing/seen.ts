/** Waits until what has come by itself takes a press. A click of a test waits for that by itself, a key does not. */
export async function seen(): Promise<void> {
  while (document.querySelector('[data-settles]')) await new Promise(requestAnimationFrame);
}
