import type { InputSignalWithTransform, Signal } from '@angular/core';

/** Type of the values that an input accepts. `never` for members that are no inputs. */
type Taken<Member> =
  Member extends Signal<infer Held>
    ? Member extends InputSignalWithTransform<Held, infer Value>
      ? Value
      : never
    : never;

type IsOptional<Member> = undefined extends Taken<Member> ? true : false;

/** Inputs of a view by name. An input is optional if it accepts `undefined`. */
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
