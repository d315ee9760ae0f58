import type { EmployeeSchemaView } from '../../../contract/training';
import { capital } from '../../ui/text/capital-pipe';

export interface ItemColumn {
  readonly model: string;
  readonly label: string;
  readonly isDay?: boolean;
  /** Whether this is the second of two columns with a person's name. Narrow tables show both as the title of a row. */
  readonly isJoined?: boolean;
}

const peopleNames = ['first_name', 'last_name'];
const FALLBACK_COLUMNS = ['last_name', 'first_name'];

/** Returns the table columns for the fields in `named`, or for last and first name if the service has sent none. */
export function columnsOf(
  { updateView, newEmployeeSchema }: EmployeeSchemaView,
  named: readonly string[],
): ItemColumn[] {
  const models = named.length > 0 ? named : FALLBACK_COLUMNS;
  const areNamed = [...models.slice(0, 2)].sort().join() === peopleNames.join();
  return models.map((model, index) => {
    const label = updateView.find((one) => one.model === model)?.label || model;
    return {
      model,
      // The service labels this column "mansione" (role), but it can also contain groups ("Gruppo").
      label: capital(label === 'mansione' ? `${label}/Gruppo` : label),
      isDay: newEmployeeSchema.users.some((field) => field.model === model && field.type === 'date'),
      isJoined: index === 1 && areNamed,
    };
  });
}
