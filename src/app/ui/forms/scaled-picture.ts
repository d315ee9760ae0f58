export type PictureSize = readonly [width: number, height: number];

/**
 * Scales a cropped picture to the exact size. The cropper can only shrink: it would leave black pixels in an enlarged
 * picture.
 */
export async function scaled(picture: File, [width, height]: PictureSize): Promise<File> {
  const bitmap = await createImageBitmap(picture);
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d')!;
  context.imageSmoothingQuality = 'high';
  // The crop of a very long picture may not have the expected proportions. Cut off the excess instead of distorting it.
  const scale = Math.max(width / bitmap.width, height / bitmap.height);
  context.translate(width / 2, height / 2);
  context.scale(scale, scale);
  context.drawImage(bitmap, -bitmap.width / 2, -bitmap.height / 2);
  return new File([await canvas.convertToBlob({ type: picture.type })], picture.name, { type: picture.type });
}
