/*
 * Displays a job's number, either as plain text or as a button with a pencil icon. The parent
 * supplies both the job and the permission, and the component holds no state of its own. A click
 * hands the whole job to the injected controller, which does the rest.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { mdiPencilOutline } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { ListedJob, MorvikEditDetailCtrl } from './morvik-edit-detail-ctrl';

/** The number of a job. If the job can be edited, the number is a button that opens its dialog. */
@Component({
  selector: 'vn-job-number',
  imports: [CapitalPipe, TranslatePipe, VnIcon],
  template: `
    @if (canEdit()) {
      <button
        type="button"
        class="vn-plain"
        [attr.aria-label]="('VERBS.EDIT' | translate | capital) + ': ' + job().id"
        (click)="edit()"
      >
        {{ job().id }}
        <vn-icon [path]="icon" />
      </button>
    } @else {
      {{ job().id }}
    }
  `,
  styles: `
    @use 'thumb' as *;

    :host,
    button {
      display: inline-flex;
      align-items: center;
      gap: 0.25rem;
      min-height: 1.5rem;
    }

    vn-icon {
      width: 1rem;
      height: 1rem;
      color: var(--mat-sys-primary);
    }

    button {
      @include thumb-sized;
    }

    // If two job numbers are close below each other, their touch areas must not overlap: the upper one is extended
    // upwards, the lower one downwards.
    :host(:first-child:not(:only-child)) button {
      @include thumb-sized(1);
    }

    :host(:last-child:not(:only-child)) button {
      @include thumb-sized(0);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnJobNumber {
  private readonly morvikEditDetailCtrl = inject(MorvikEditDetailCtrl);

  readonly job = input.required<ListedJob>();
  /**
   * Decides only which branch of the template is rendered. `edit` does not check it again; it
   * can't be clicked because the button is absent when this is false.
   */
  readonly canEdit = input.required<boolean>();

  protected readonly icon = mdiPencilOutline;

  protected edit(): void {
    // The promise is dropped on purpose with `void`, so the button does not wait for the details
    // to be shown.
    void this.morvikEditDetailCtrl.showJobDetails(this.job());
  }
}
