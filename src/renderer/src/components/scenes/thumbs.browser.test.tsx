import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { fakeCore } from '../../testing/fakeCore';
import { type Picture, useThumb } from './thumbs';

/** As large as a scene, and nothing in it that could be packed. */
function noise(): string {
  const canvas = Object.assign(document.createElement('canvas'), { width: 960, height: 540 });
  const pen = canvas.getContext('2d') as CanvasRenderingContext2D;
  for (let at = 0; at < 4000; at += 1) {
    pen.fillStyle = `hsl(${at * 47} 80% 50%)`;
    pen.fillRect((at * 131) % 960, (at * 71) % 540, 9, 9);
  }
  return canvas.toDataURL();
}

function Thumb(picture: Picture) {
  const { url, settled } = useThumb(picture);
  return <img src={url ?? undefined} alt="" data-settled={settled} />;
}

test('pictures come a few at a time and once each, are kept small, and are asked for again when there were none', async () => {
  const large = noise();
  let open = 0;
  let most = 0;
  const asked: number[] = [];
  let broken = 'data:image/png;base64,AAAA';
  fakeCore({
    backgrounds: {
      image: async (id) => {
        asked.push(id);
        open += 1;
        most = Math.max(most, open);
        await new Promise((resolve) => setTimeout(resolve, 5));
        open -= 1;
        return id === 9 ? broken : large;
      },
    },
  });
  const ids = [1, 2, 3, 4, 5, 6, 7, 8, 9];
  const wall = (key: string) => (
    <div key={key}>
      {ids.map((id) => (
        <Thumb key={id} of="image" id={id} version="thumbs" />
      ))}
      <Thumb of="image" id={9} version="thumbs" />
    </div>
  );
  const { container, rerender } = await render(wall('first'));
  const images = () => [...container.querySelectorAll('img')];
  const settled = () =>
    vi.waitFor(() => expect(images().every((image) => image.dataset.settled === 'true')).toBe(true));
  await settled();
  expect(asked).toEqual(ids);
  expect(most).toBe(4);
  await vi.waitFor(() => expect(images()[0]?.naturalWidth).toBe(480));
  expect(images()[8]?.hasAttribute('src')).toBe(false);

  broken = large;
  await rerender(wall('again'));
  await settled();
  expect(asked.slice(9)).toEqual([9]);
  expect(images()[9]?.src).toBeTruthy();
});
