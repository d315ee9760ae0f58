import { data, newId } from '../data/current';
import type { Family } from '../family';
import { UPLOADED } from '../pictures/addresses';
import { refuse } from '../refusal';

const MEGABYTE = 1024 ** 2;

/** Drawings are left out: opened in a window of its own, one could run scripts at this address. */
const ACCEPTED: Record<string, string | undefined> = {
  'image/png': 'png',
  'image/jpeg': 'jpg',
  'image/webp': 'webp',
  'image/gif': 'gif',
};

const USES = ['userProfile', 'userOxel', 'spProfile', 'courseCover'];

/** Pictures of people, boxes, providers and offers. */
export const uploads: Family = {
  signedIn: {
    'POST user/upload': ({ fields }) => {
      const { file, userAction } = fields;
      const extension = file instanceof File ? ACCEPTED[file.type] : undefined;
      if (!(file instanceof File) || !extension || !USES.includes(String(userAction))) {
        refuse('Scegli un’immagine PNG, JPEG, WebP o GIF.', 'Choose a PNG, JPEG, WebP or GIF picture.');
      }
      if (file.size > 10 * MEGABYTE) {
        refuse('L’immagine supera i 10 MB.', 'The picture is larger than 10 MB.');
      }
      const name = `${newId()}.${extension}`;
      data.uploadedPictures.set(name, file);
      const link = UPLOADED + name;
      return { link, icon: link, data: { link } };
    },
  },
};
