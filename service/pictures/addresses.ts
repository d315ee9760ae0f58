import { randomUUID } from 'node:crypto';

/** URL path of all pictures. They can be opened without a session. */
export const PICTURES = '/server/pictures/';

/** Paths in records that lead to a file or viewer of this service. The origin is added when they are sent. */
export const SERVED =
  /^\/(server\/(pictures|web\/(dizurizev\/audio|file\/id|kmxdata|service-provider))|viewers\/report)\//;

/*
 * The URL of a picture describes everything in it. The same URL therefore always shows the same picture, and browsers
 * may cache it.
 */

/** Portrait of a person: hair style, hair colour, skin and clothes, such as "bun auburn fair teal". */
export const portrait = (look: string): string => `${PICTURES}people/${look.replaceAll(' ', '-')}.svg`;

export const cover = (theme: string, variant: number): string => `${PICTURES}covers/${theme}-${variant}.svg`;

/** Picture of a course, such as "saw", or of a food: "carrot 12" lies on the tablecloth number 12. */
export const poster = (subject: string): string => `${PICTURES}posters/${subject.replaceAll(' ', '-')}.svg`;

/** Photo of a building site, such as "rossi 3 1": room, progress of the work, and view. */
export const site = (scene: string): string => `${PICTURES}rooms/${scene.replaceAll(' ', '-')}.svg`;

/** Preview picture of a film: the same drawing as `cover`, but with a URL that ends in ".jpg". */
export const still = (theme: string, variant: number): string => `${PICTURES}covers/${theme}-${variant}.jpg`;

export const icon = (theme: string): string => `${PICTURES}icons/${theme}.svg`;

export const brand = (shortname: string): string => `${PICTURES}brands/${shortname}.svg`;

/** URL of a real file in `service/files`. */
export const stored = (name: string): string => `${PICTURES}stored/${name}`;

/** URL of the small version of a picture or film, for lists. Only real files have one; all other URLs stay the same. */
export const small = (address: string): string => address.replace(/(\/stored\/[^.]+)\.\w+$/, '$1.small.jpg');

/** URL for an uploaded file. It opens without a session, but cannot be guessed. */
export const openAddress = (): string => `${PICTURES}uploaded/${randomUUID()}`;
