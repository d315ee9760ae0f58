import type { EmployeeSchemaView } from '../../../../contract/training';

export interface ItemColumn {
  readonly model: string;
  readonly name: string;
  readonly isDay: boolean;
  /** People are named by two columns, all else by the first one. */
  readonly isName: boolean;
}

const nameModels = ['last_name', 'first_name'];

/** The columns of a registry, which the service names and puts in order. */
export function columnsOf({ listCol, updateView, newEmployeeSchema }: EmployeeSchemaView): ItemColumn[] {
  const areNamed = nameModels.every((model) => listCol.slice(0, 2).includes(model));
  return listCol.map((model, index) => {
    const label = updateView.find((one) => one.model === model)?.label ?? model;
    return {
      model,
      // It tells in which groups somebody is as well.
      name: label === 'mansione' ? `${label}/Gruppo` : label,
      isDay: newEmployeeSchema.users.some((field) => field.model === model && field.type === 'date'),
      isName: index === 0 || (index === 1 && areNamed),
    };
  });
}
