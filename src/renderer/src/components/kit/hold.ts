/**
 * Steps at once, again after 350 ms, then faster and faster up to a step every 28 ms. Returns the function that lets go.
 */
export function hold(step: () => void): () => void {
  let pause = 128;
  const next = () => {
    step();
    timer = setTimeout(next, pause);
    pause = Math.max(28, pause - 12);
  };
  step();
  let timer = setTimeout(next, 350);
  return () => clearTimeout(timer);
}
