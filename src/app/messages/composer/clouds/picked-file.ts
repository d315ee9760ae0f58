/** A file of a drive, as its picker has told of it. */
export interface PickedFile {
  name: string;
  /** Its page at the drive. */
  link: string;
  /** The address of a picture that stands for it; empty when there is none. */
  preview: string;
  extension: string;
}

export const extensionOf = (name: string): string => name.split('.').at(-1)!;
