import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { mdiPlus } from '@mdi/js';

import { Appdatasynch } from '../core/appdatasynch';
import { MESSAGES, TASK_SCHEDULER } from '../core/apps';
import { BoxSyncService } from '../core/box-sync-service';
import type { Creation } from '../core/creations';
import { hasCreatePermission, mayWrite } from '../core/open-box';
import { OpenPage } from '../core/open-page';
import { WidgetMetadataService } from '../core/widget-metadata-service';
import { TranslatePipe } from '../startup/translate-pipe';
import { CapitalPipe } from '../ui/text/capital-pipe';
import { VnIcon } from '../ui/vn-icon';
import { CreateDispatch } from './create-dispatch';

/** The "+", which unfolds into what can be created in the open app. */
@Component({
  selector: 'vn-speed-dial',
  imports: [CapitalPipe, TranslatePipe, VnIcon],
  templateUrl: './vn-speed-dial.html',
  styleUrl: './vn-speed-dial.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(keydown.escape)': 'isOpen.set(false)',
    '(document:focusin)': 'foldBehind($event)',
    '(document:click)': 'foldBehind($event)',
  },
})
export class VnSpeedDial {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly appdatasynch = inject(Appdatasynch);
  private readonly boxSyncService = inject(BoxSyncService);
  private readonly createDispatch = inject(CreateDispatch);
  private readonly openPage = inject(OpenPage);
  private readonly widgetMetadataService = inject(WidgetMetadataService);

  private readonly opener = viewChild<ElementRef<HTMLElement>>('opener');

  protected readonly isOpen = signal(false);
  protected readonly plus = mdiPlus;

  private readonly app = computed(() => this.appdatasynch.value()?.app);
  /** Where no box could be opened, there is nothing to create in. */
  protected readonly entries = computed(() => {
    const app = this.app();
    return app && this.boxSyncService.value()
      ? this.widgetMetadataService.getSpeedDailApps(app.id, this.openPage.tab())
      : [];
  });
  private readonly isCreateDisabled = computed(() => {
    const box = this.boxSyncService.value();
    return this.app()?.needsCreatePermission === true && !(box && hasCreatePermission(box));
  });

  protected isDisabled({ id }: Creation): boolean {
    if (id === TASK_SCHEDULER) {
      // It belongs to the open box, while a message may go to another one.
      return !mayWrite(this.boxSyncService.value()!);
    }
    return id !== MESSAGES && this.isCreateDisabled();
  }

  protected create({ id }: Creation): void {
    // The entry goes with the others: who closes the dialog comes back to where they were opened.
    this.opener()?.nativeElement.focus();
    this.isOpen.set(false);
    this.createDispatch.statusCreate(id);
  }

  /** Whatever else is used, the entries give way. */
  protected foldBehind({ target }: Event): void {
    if (!this.element.contains(target as Node)) {
      this.isOpen.set(false);
    }
  }
}
