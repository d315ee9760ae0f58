/** A file that the user has picked from a cloud drive. */
export interface PickedFile {
  name: string;
  /** URL of the file's page in the drive. */
  link: string;
  /** URL of a preview image, or `''` if there is none. */
  preview: string;
  extension: string;
}

export const extensionOf = (name: string): string => name.split('.').at(-1)!;
