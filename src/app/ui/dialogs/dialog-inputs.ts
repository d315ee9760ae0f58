import type { InputSignalWithTransform, Signal } from '@angular/core';

/** Type of the values that an input accepts, or `never` for members of a view that are not inputs. */
type InputValue<Member> =
  Member extends Signal<infer Current>
    ? Member extends InputSignalWithTransform<Current, infer Value>
      ? Value
      : never
    : never;

type IsOptional<Member> = undefined extends InputValue<Member> ? true : false;

/** Inputs of a view by name. An input is optional if it accepts `undefined`. */
export type DialogInputs<View> = {
  [Name in keyof View as IsOptional<View[Name]> extends true ? Name : never]?: InputValue<View[Name]>;
} & {
  [
    Name in keyof View as [InputValue<View[Name]>] extends [never]
      ? never
      : IsOptional<View[Name]> extends true
        ? never
        : Name
  ]: InputValue<View[Name]>;
};
