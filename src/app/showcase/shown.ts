import { Injector, OutputEmitterRef, Type, runInInjectionContext } from '@angular/core';

import type { DialogInputs } from '../ui/dialogs/dialog-inputs';

/** A view of the showcase, which is displayed on the page or opened as a dialog. */
export interface Shown {
  /**
   * Element name of the view. Words after it describe the view, or tell it apart from others with the same element
   * name.
   */
  readonly name: string;
  readonly load: () => Promise<Type<unknown>>;
  /** Returns the inputs of the view. Called in an injection context, and may send requests. */
  readonly inputs?: () => object | Promise<object>;
  /** Names of the outputs whose events are displayed beside the view. */
  readonly outputs?: readonly string[];
  readonly isDialog?: true;
  /** Whether the view needs an open box, and makes no sense at the top level above all Oxels. */
  readonly needsBox?: true;
  /** Whether the view takes a whole row instead of a column. */
  readonly isWide?: true;
}

export interface ShownGroup {
  readonly heading: string;
  readonly views: readonly Shown[];
}

type Load<View> = () => Promise<Type<View>>;
/**
 * Inputs of a view. All are optional here, since the type doesn't tell which inputs have a default. If a required one
 * is missing, the console reports it.
 */
type PartialInputs<View> = Partial<DialogInputs<View>>;
type Inputs<View> = () => PartialInputs<View> | Promise<PartialInputs<View>>;
type InputsArgument<View> =
  object extends DialogInputs<View> ? [inputs?: Inputs<View>] : [inputs: Inputs<View>];

/** Describes a view that is displayed on the page. */
export const view = <View>(name: string, load: Load<View>, ...[inputs]: InputsArgument<View>): Shown => ({
  name,
  load,
  inputs,
});

/** Describes a view that is opened as a dialog. */
export const dialog = <View extends { closed: OutputEmitterRef<unknown> }>(
  name: string,
  load: Load<View>,
  ...[inputs]: InputsArgument<View>
): Shown => ({ name, load, inputs, isDialog: true });

export const inBox = (...views: readonly Shown[]): readonly Shown[] =>
  views.map((view) => ({ ...view, needsBox: true }));

export const wide = (...views: readonly Shown[]): readonly Shown[] =>
  views.map((view) => ({ ...view, isWide: true }));

/** Displays the events of the output `output` beside each of the views. */
export const reporting = (output: string, ...views: readonly Shown[]): readonly Shown[] =>
  views.map((view) => ({ ...view, outputs: [output] }));

export function parted(name: string): { element: string; rest: string } {
  const [element] = /^[\w-]+/.exec(name)!;
  return { element, rest: name.slice(element.length) };
}

/** Loads the code of a view and its inputs. */
export async function prepare(
  { load, inputs }: Shown,
  injector: Injector,
): Promise<{ view: Type<unknown>; inputs: object }> {
  const [view, loadedInputs] = await Promise.all([
    load(),
    runInInjectionContext(injector, async () => (await inputs?.()) ?? {}),
  ]);
  return { view, inputs: loadedInputs };
}
