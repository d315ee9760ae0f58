interface Named {
  readonly name?: string;
  readonly surname?: string;
}

/** "Anna Ferri". Either part of the name may be missing. */
export const fullName = ({ name, surname }: Named): string => [name, surname].filter(Boolean).join(' ');
