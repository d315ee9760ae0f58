import type { InputSignalWithTransform, Signal } from '@angular/core';

/** What an input takes; nothing for whatever else a view has. */
type Taken<Member> =
  Member extends Signal<infer Held>
    ? Member extends InputSignalWithTransform<Held, infer Value>
      ? Value
      : never
    : never;

type IsOptional<Member> = undefined extends Taken<Member> ? true : false;

/** The inputs of a view by their names. Only one that takes `undefined` can be left out. */
export type DialogInputs<View> = {
  [Name in keyof View as IsOptional<View[Name]> extends true ? Name : never]?: Taken<View[Name]>;
} & {
  [
    Name in keyof View as [Taken<View[Name]>] extends [never]
      ? never
      : IsOptional<View[Name]> extends true
        ? never
        : Name
  ]: Taken<View[Name]>;
};
