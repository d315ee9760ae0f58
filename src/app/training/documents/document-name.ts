import type { Certificate } from '../../../contract/training';
import { endingOf } from '../../core/downloads/saved-name';

/** Names a document by its owner and its doc type, such as "Rossi Anna, Primo soccorso". */
export const documentName = ({
  employee_last_name,
  employee_first_name,
  course_title,
}: Pick<Certificate, 'employee_last_name' | 'employee_first_name' | 'course_title'>): string =>
  `${`${employee_last_name} ${employee_first_name}`.trim()}, ${course_title}`;

/** Name of a file whose URL contains none. */
export const UNNAMED = 'file';

/**
 * Name of the file that people have attached to a document, or the whole link. The URL of a file differs in each response
 * if the service signs it, and needn't contain a name.
 */
export function attachedName({ url, upload_type }: Pick<Certificate, 'url' | 'upload_type'>): string {
  if (!url || upload_type === 'external_link') {
    return url;
  }
  const [address] = url.split(/[?#]/);
  const name = address.split('/').at(-1)!;
  try {
    return endingOf(name) ? decodeURIComponent(name) : UNNAMED;
  } catch {
    return name;
  }
}
