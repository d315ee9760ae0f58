/*
 * Checks how name and MIME type decide the way a file is shown; an unknown kind has no `shownAs`.
 */
import { uploadKind } from './upload-kind';

it.each([
  ['photo.JPG', '', 'picture'],
  ['photo', 'image/heic', 'picture'],
  ['photo.pdf', 'image/png', 'paper'],
  ['song.wav', 'audio/wav', 'film'],
  ['film.pdf', 'video/mp4', 'film'],
  ['README', '', undefined],
])('%s of type "%s" is a %s', (name, type, shownAs) =>
  expect(uploadKind({ name, type }).shownAs).toBe(shownAs),
);
