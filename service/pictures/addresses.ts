import { randomUUID } from 'node:crypto';

/** Where the service shows its pictures. They open without a session. */
export const PICTURES = '/server/pictures/';

/** The paths in records that lead to a file or a viewer here. */
export const SERVED =
  /^\/(server\/(pictures|web\/(dizurizev\/audio|file\/id|kmxdata|service-provider))|viewers\/report)\//;

/*
 * The name of a picture tells all that is drawn: an address always shows the same, and browsers may keep it.
 */

/** For example "bun auburn fair teal": hair, its colour, skin, clothes. */
export const portrait = (look: string): string => `${PICTURES}people/${look.replaceAll(' ', '-')}.svg`;

export const cover = (theme: string, variant: number): string => `${PICTURES}covers/${theme}-${variant}.svg`;

/** Of something to learn, for example "saw", or to eat: "carrot 12", on the twelfth tablecloth. */
export const poster = (subject: string): string => `${PICTURES}posters/${subject.replaceAll(' ', '-')}.svg`;

/** Of a site, for example "rossi 3 1": the room, how far the work is, and where the photographer stood. */
export const site = (scene: string): string => `${PICTURES}rooms/${scene.replaceAll(' ', '-')}.svg`;

/** A cover again, as the picture of a film: where films are kept, such pictures end in ".jpg". */
export const still = (theme: string, variant: number): string => `${PICTURES}covers/${theme}-${variant}.jpg`;

export const icon = (theme: string): string => `${PICTURES}icons/${theme}.svg`;

export const brand = (shortname: string): string => `${PICTURES}brands/${shortname}.svg`;

/** Of a real file that the first data brings along. */
export const stored = (name: string): string => `${PICTURES}stored/${name}`;

/** What stands for a picture or a film in a list. Drawings are light anyway, and what people send stays as it is. */
export const small = (address: string): string => address.replace(/(\/stored\/[^.]+)\.\w+$/, '$1.small.jpg');

/** For something that somebody has sent. Nobody can guess it, and whoever is told it needs no session. */
export const openAddress = (): string => `${PICTURES}uploaded/${randomUUID()}`;
