import { FileKind, film, kindNamed, other, picture } from '../../../ui/attachments/file-kinds';

/** A video is one by its name or its type. Otherwise a name that says something counts more than the type. */
export function uploadKind({ name, type }: Pick<File, 'name' | 'type'>): FileKind {
  const kind = type.startsWith('video/') ? film : kindNamed(name);
  return kind === other && type.startsWith('image/') ? picture : kind;
}
