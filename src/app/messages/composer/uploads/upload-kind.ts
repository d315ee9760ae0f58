import { FileKind, film, kindNamed, other, picture } from '../../../ui/attachments/file-kinds';

/**
 * Returns the kind of a file. A video is recognized by its MIME type or its name; for other files the type counts only
 * if the name has no known extension.
 */
export function uploadKind({ name, type }: Pick<File, 'name' | 'type'>): FileKind {
  const kind = type.startsWith('video/') ? film : kindNamed(name);
  return kind === other && type.startsWith('image/') ? picture : kind;
}
