import { computed, inject, signal } from '@angular/core';

import type { ImportModule, SchemaField } from '../../../../contract/training';
import { Loading } from '../../../core/loading';
import { Translations } from '../../../startup/translations';
import { OpenTrainingIds } from '../../open-training-ids';
import { EmployeeSchema } from '../employee-schema';
import { OpenRegistry } from '../open-registry';
import { Settings, settingsOf } from './sheet-settings';

const MODULES: readonly ImportModule[] = ['mansione', 'group'];
export const isModule = (kind: string): kind is ImportModule => MODULES.some((module) => module === kind);

/** State of the form that imports a spreadsheet: what the spreadsheet contains, and the settings for reading it. */
export class ImportForm {
  private readonly registry = inject(OpenRegistry);
  private readonly translations = inject(Translations);

  /** What the spreadsheet can contain: people or things, and also their roles and groups if the registry has any. */
  readonly kinds = computed(() => {
    const { id, title } = this.registry.tabs()!.tab1;
    const { modules = [], registryType } = this.registry.schema() ?? {};
    const texts = {
      mansione: registryType === 'ARTPIECE' ? 'TRAINING.TYPES' : 'NOUNS.ROLES',
      group: 'INSIDE_PAGE.APPS.GROUPS',
    } as const;
    return [
      { id, title: id === 'artpiece' ? this.translations.get('TRAINING.ARTWORK_DATA') : title },
      ...MODULES.filter((module) => modules.includes(module)).map((module) => ({
        id: module as string,
        title: this.translations.get(texts[module]),
      })),
    ];
  });
  private readonly chosenKind = signal<string | undefined>(undefined);
  readonly kind = computed(() => this.kinds().find(({ id }) => id === this.chosenKind()) ?? this.kinds()[0]);

  readonly loadingFields = new Loading<readonly SchemaField[]>();
  /** Form fields for the settings of the chosen import. `undefined` until they are loaded. */
  readonly fields = computed(() => {
    const forms: Partial<Record<string, readonly SchemaField[]>> =
      this.registry.schema()?.module_schema ?? {};
    return forms[this.kind().id] ?? this.loadingFields.answer();
  });
  /** Settings that the user has changed, by kind of import. */
  private readonly written = signal<Readonly<Partial<Record<string, Settings>>>>({});
  readonly settings = computed<Settings>(() => ({
    ...settingsOf(this.fields() ?? []),
    ...this.written()[this.kind().id],
  }));
  /**
   * Whether the user has cleared the name of the sheet. Without a name, the service reads the first sheet of the file.
   */
  readonly lacksSheetName = computed(() => this.settings()['sheet']?.trim() === '');

  constructor(private readonly changed: () => void) {
    const [appIds, employeeSchema] = [inject(OpenTrainingIds).copy(), inject(EmployeeSchema)];
    void this.loadingFields.ask(() => employeeSchema.getSchema(appIds));
  }

  chooseKind(id: string): void {
    this.chosenKind.set(id);
    this.changed();
  }

  write(settings: Settings): void {
    this.written.update((written) => ({ ...written, [this.kind().id]: settings }));
    this.changed();
  }
}
