import { Injector, OutputEmitterRef, Type, runInInjectionContext } from '@angular/core';

import type { DialogInputs } from '../../ui/dialogs/dialog-inputs';

/** A view as it is written on a page, or opened as a dialog. */
export interface Shown {
  /** Behind the name under which it stands, whatever else it is known by, or differs in from others of that name. */
  readonly name: string;
  readonly load: () => Promise<Type<unknown>>;
  /** What it is handed. It may ask the service, and may inject what it needs for that. */
  readonly inputs?: () => object | Promise<object>;
  /** What it reports, to be seen beside it. */
  readonly outputs?: readonly string[];
  readonly isDialog?: true;
  /** It says nothing at the user's root. */
  readonly needsBox?: true;
  /** Among cards it takes a whole row. */
  readonly isWide?: true;
}

export interface ShownGroup {
  readonly heading: string;
  readonly views: readonly Shown[];
}

type Load<View> = () => Promise<Type<View>>;
/** Its type does not tell which of them have a value at first. A view that lacks one says so in the console. */
type Some<View> = Partial<DialogInputs<View>>;
type Inputs<View> = () => Some<View> | Promise<Some<View>>;
type Given<View> = object extends DialogInputs<View> ? [inputs?: Inputs<View>] : [inputs: Inputs<View>];

/** A view that a page holds: its name there, its code, and what it is handed. */
export const view = <View>(name: string, load: Load<View>, ...[inputs]: Given<View>): Shown => ({
  name,
  load,
  inputs,
});

/** A view that stands as a dialog. */
export const dialog = <View extends { closed: OutputEmitterRef<unknown> }>(
  name: string,
  load: Load<View>,
  ...[inputs]: Given<View>
): Shown => ({ name, load, inputs, isDialog: true });

export const inBox = (...views: readonly Shown[]): readonly Shown[] =>
  views.map((view) => ({ ...view, needsBox: true }));

export const wide = (...views: readonly Shown[]): readonly Shown[] =>
  views.map((view) => ({ ...view, isWide: true }));

/** They report something by this output. */
export const reporting = (output: string, ...views: readonly Shown[]): readonly Shown[] =>
  views.map((view) => ({ ...view, outputs: [output] }));

export function parted(name: string): { element: string; words: string } {
  const [element] = /^[\w-]+/.exec(name)!;
  return { element, words: name.slice(element.length) };
}

/** Its code, and what it is handed. */
export async function prepare(
  { load, inputs }: Shown,
  injector: Injector,
): Promise<{ view: Type<unknown>; inputs: object }> {
  const [view, given] = await Promise.all([
    load(),
    runInInjectionContext(injector, async () => (await inputs?.()) ?? {}),
  ]);
  return { view, inputs: given };
}
