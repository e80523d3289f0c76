/**
 * A picture as it is drawn, wholly or in small; fails for what is none. Of photographs that an image element has shown, the
 * browser keeps each for as long as the page lives: these go with the component that drew them.
 */
export async function decode(url: string, width?: number): Promise<ImageBitmap> {
  const options: ImageBitmapOptions = width ? { resizeWidth: width, resizeQuality: 'high' } : {};
  const [, type = '', base64] = /^data:([^;,]+);base64,(.*)$/s.exec(url) ?? [];
  if (base64 && type !== 'image/svg+xml') {
    const bytes = Uint8Array.from(atob(base64), (sign) => sign.charCodeAt(0));
    return createImageBitmap(new Blob([bytes], { type }), options);
  }
  // A drawing has to be drawn first.
  const image = new Image();
  image.src = url;
  await image.decode();
  return createImageBitmap(image, options);
}
