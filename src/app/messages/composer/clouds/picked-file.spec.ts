/*
 * Feeds sample answers of the three drives to their converters and compares each result as a whole
 * with the expected link, preview and extension. No picker or script is involved, since the
 * converters are plain functions.
 */
import { fromDropbox } from './dropbox';
import { fromGoogleDrive } from './google-drive';
import { fromOneDrive } from './onedrive';

/**
 * `bytes` here and `size` below must not reach the result: `toEqual` fails on such extra fields.
 */
const atDropbox = { link: 'https://box.example/s/1', icon: 'https://box.example/pdf.png', bytes: 7 };
const atGoogle = {
  webViewLink: 'https://drive.example/d/1',
  webContentLink: 'https://drive.example/uc',
  size: '7',
};
const atOneDrive = { webUrl: 'https://one.example/1', size: 7 };

// The edge cases are in the names and addresses. `LEGGIMI` has no dot, so the whole name becomes
// the extension. `Misure v1.2` gets `''` and not `2`, because Google's own `fileExtension` is
// used. In `t=a=s220` only the part from the last `=` is replaced.
it.each([
  {
    picked: fromDropbox({
      ...atDropbox,
      name: 'Noce.scuro.JPG',
      thumbnailLink: 'https://box.example/t/1?bounding_box=75&mode=fit',
    }),
    link: 'https://box.example/s/1',
    preview: 'https://box.example/t/1?mode=crop&bounding_box=800',
    extension: 'JPG',
  },
  {
    picked: fromDropbox({ ...atDropbox, name: 'LEGGIMI' }),
    link: 'https://box.example/s/1',
    preview: 'https://box.example/pdf.png',
    extension: 'LEGGIMI',
  },
  {
    picked: fromGoogleDrive({
      ...atGoogle,
      name: 'Noce.jpg',
      thumbnailLink: 'https://drive.example/t=a=s220',
      fileExtension: 'jpg',
    }),
    link: 'https://drive.example/d/1',
    preview: 'https://drive.example/t=a=s1000',
    extension: 'jpg',
  },
  {
    picked: fromGoogleDrive({ ...atGoogle, name: 'Misure v1.2' }),
    link: 'https://drive.example/d/1',
    preview: '',
    extension: '',
  },
  {
    picked: fromOneDrive({
      webUrl: 'https://one.example/shared',
      value: [{ ...atOneDrive, name: 'Noce.png', thumbnails: [{ large: { url: 'https://one.example/t' } }] }],
    }),
    link: 'https://one.example/shared',
    preview: 'https://one.example/t',
    extension: 'png',
  },
  {
    picked: fromOneDrive({ value: [{ ...atOneDrive, name: 'Noce.', thumbnails: [] }] }),
    link: 'https://one.example/1',
    preview: '',
    extension: '',
  },
])('$picked.name', ({ picked, ...told }) => {
  expect(picked).toEqual({ name: picked.name, ...told });
});
