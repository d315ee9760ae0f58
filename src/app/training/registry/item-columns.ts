import type { EmployeeSchemaView } from '../../../contract/training';
import { capital } from '../../ui/text/capital-pipe';

export interface ItemColumn {
  readonly model: string;
  readonly label: string;
  readonly isDay?: boolean;
  /** Stands in one line with the column before it, as a first name does with its surname. */
  readonly isJoined?: boolean;
}

const peopleNames = ['first_name', 'last_name'];
/** Something to know an item by, where the service names no columns at all. */
const LEAST = ['last_name', 'first_name'];

/** Some columns of a registry, as the service names them. */
export function columnsOf(
  { updateView, newEmployeeSchema }: EmployeeSchemaView,
  named: readonly string[],
): ItemColumn[] {
  const models = named.length > 0 ? named : LEAST;
  const areNamed = [...models.slice(0, 2)].sort().join() === peopleNames.join();
  return models.map((model, index) => {
    const label = updateView.find((one) => one.model === model)?.label || model;
    return {
      model,
      // It tells in which groups somebody is as well.
      label: capital(label === 'mansione' ? `${label}/Gruppo` : label),
      isDay: newEmployeeSchema.users.some((field) => field.model === model && field.type === 'date'),
      isJoined: index === 1 && areNamed,
    };
  });
}
