import type { Certificate } from '../../../contract/training';

/** Names a document by its owner and its doc type, such as "Rossi Anna, Primo soccorso". */
export const documentName = ({
  employee_last_name,
  employee_first_name,
  course_title,
}: Certificate): string => `${`${employee_last_name} ${employee_first_name}`.trim()}, ${course_title}`;
