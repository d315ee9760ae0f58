interface Named {
  readonly name?: string;
  readonly surname?: string;
}

/** "Anna Ferri". Some people have told only one of their names. */
export const fullName = ({ name, surname }: Named): string => [name, surname].filter(Boolean).join(' ');
