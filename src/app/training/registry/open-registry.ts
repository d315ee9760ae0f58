import { Injectable, computed, effect, inject, untracked } from '@angular/core';

import type { EmployeeSchemaView, RegistryTabs } from '../../../contract/training';
import { BoxSyncService } from '../../core/box-sync-service';
import { Loading } from '../../core/loading';
import { OpenPage } from '../../core/open-page';
import { KmxSrv } from '../kmx-srv';
import { OpenTrainingIds } from '../open-training-ids';
import { EmployeeSchema } from './employee-schema';

/** The registry of people or things that is open in the Records app. All tabs of the app share this instance. */
@Injectable()
export class OpenRegistry {
  private readonly appIds = inject(OpenTrainingIds);
  private readonly employeeSchema = inject(EmployeeSchema);
  private readonly kmxSrv = inject(KmxSrv);
  private readonly openBox = inject(BoxSyncService).value;

  readonly loadingTabs = new Loading<RegistryTabs>();
  readonly tabs = computed(() => this.loadingTabs.answer()?.tabs);
  /** Schema of the registry: its fields, filters and texts. */
  readonly loadingSchema = new Loading<EmployeeSchemaView>();
  readonly schema = this.loadingSchema.answer;
  readonly mayEdit = computed(() => this.openBox()?.edit === '1');

  constructor() {
    void this.loadingTabs.ask(() => this.kmxSrv.getTabs());
    const openPage = inject(OpenPage);
    effect(() => {
      // Load the schema whenever the user navigates to the app: it contains the roles, and colleagues may have added
      // some.
      openPage.visit();
      untracked(() => this.loadSchema());
    });
  }

  loadSchema(): void {
    void this.loadingSchema.ask(() => this.employeeSchema.getSchemaView(this.appIds.copy()));
  }
}
