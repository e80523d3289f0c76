/** Pictures are their bytes; nothing here draws, so none gets another size. */
class NativeImage {
  private readonly representations: object[] = [];

  constructor(private readonly png: Buffer = Buffer.alloc(0)) {}

  isEmpty = (): boolean => this.png.length === 0 && this.representations.length === 0;
  resize = (): NativeImage => this;
  toPNG = (): Buffer => this.png;
  addRepresentation(representation: object): void {
    this.representations.push(representation);
  }
}

export function pictureOf(png: Buffer): NativeImage {
  if (!Buffer.isBuffer(png)) throw new TypeError('buffer must be a node Buffer');
  return new NativeImage(png);
}

export const nativeImage = {
  createEmpty: () => new NativeImage(),
  createFromBuffer: pictureOf,
  createFromDataURL: (address: string) => pictureOf(Buffer.from(address.split(',')[1] ?? '', 'base64')),
};
