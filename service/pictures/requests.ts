/*
 * Takes uploaded pictures, checks their type, purpose and size, and stores them in a map. The link
 * sent to the client is also the key, because the picture route looks an upload up by the path of
 * the request.
 */
import { kept } from '../data/kept';
import { refuse } from '../requests/refusal';
import type { Requests } from '../requests/serve';
import { openAddress } from './addresses';

/** Uploaded pictures by the path of their URL. */
export const uploadedPictures = kept(() => new Map<string, File>());

const MEGABYTE = 1024 ** 2;

const ACCEPTED = ['image/png', 'image/jpeg', 'image/webp', 'image/gif'];

const USES = ['userProfile', 'userOxel', 'spProfile', 'courseCover', 'courseImage', 'producerProfile'];

/** Uploads of pictures for people, boxes, providers and offers. */
export const uploadRequests: Requests = {
  signedIn: {
    'POST user/upload': ({ fields }) => {
      const { file, userAction } = fields;
      // `refuse` must not return, because the code below relies on `file` being a `File`.
      if (!(file instanceof File) || !ACCEPTED.includes(file.type) || !USES.includes(String(userAction))) {
        refuse("Scegli un'immagine PNG, JPEG, WebP o GIF.", 'Choose a PNG, JPEG, WebP or GIF image.');
      }
      // A file of exactly 10,485,760 bytes still passes.
      if (file.size > 10 * MEGABYTE) {
        refuse(
          "L'immagine supera i 10 MB. Scegline una più piccola.",
          'The image is larger than 10 MB. Choose a smaller one.',
        );
      }
      const link = openAddress();
      uploadedPictures().set(link, file);
      return { link, icon: link, data: { link } };
    },
  },
};
