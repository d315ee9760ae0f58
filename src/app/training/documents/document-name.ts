import type { Certificate } from '../../../contract/training';

/** Whose it is, and of which type: "Rossi Anna, Primo soccorso". */
export const documentName = ({
  employee_last_name,
  employee_first_name,
  course_title,
}: Certificate): string => `${`${employee_last_name} ${employee_first_name}`.trim()}, ${course_title}`;
