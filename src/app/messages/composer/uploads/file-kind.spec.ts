/*
 * Checks how name and MIME type together decide the kind, including cases where the two contradict
 * each other.
 */
import { fileKind } from './file-kind';

it.each([
  ['photo.JPG', '', 'image'],
  ['photo', 'image/heic', 'image'],
  ['photo.pdf', 'image/png', 'document'],
  ['song.wav', 'audio/wav', 'video'],
  ['film.pdf', 'video/mp4', 'video'],
  ['README', '', 'document'],
])('%s of type "%s" is a %s', (name, type, kind) => expect(fileKind({ name, type }).name).toBe(kind));
