/*
 * Loads the additional entries of one job as soon as the dialog opens and lists them as pairs of
 * name and value. The request starts in `ngOnInit` and its result goes into `entries`, which the
 * template reads: the list once there is an answer, `vn-loading` until then. An answer without
 * entries still counts as one, so it leads to the "not available" text and not to endless loading.
 * `nameOf` and `answerOf` only choose translation keys; where they give `undefined`, the template
 * shows the raw id or value.
 */
import { ChangeDetectionStrategy, Component, OnInit, inject, input, output } from '@angular/core';

import type { MorvikExtraEntry, MorvikJob } from '../../../../contract/morvik';
import { Loading } from '../../../core/loading';
import { isYes } from '../../../session/usual-form';
import { TranslatePipe } from '../../../startup/translate-pipe';
import type { TextKey } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnLoading } from '../../../ui/vn-loading';
import { EXTRA_IDS, extraEntries } from '../extra-entries';
import { JobWriting } from '../job-dialogs/job-writing';
import type { MorvikSrv } from '../morvik-srv';

/** Dialog with the additional details of a job, such as the number of good pieces. */
@Component({
  selector: 'vn-job-info',
  imports: [CapitalPipe, TranslatePipe, VnDialog, VnLoading],
  template: `
    <vn-dialog
      closable
      wide
      [heading]="'MORVIK.PHRASE.EXTRA_INFO' | translate | capital"
      [about]="job().user_name + ', ' + job().operation_name"
      (closed)="closed.emit($event)"
    >
      @if (entries.answer(); as known) {
        <dl>
          @for (entry of known; track entry.id) {
            <dt>{{ nameOf(entry) ? (nameOf(entry)! | translate) : entry.id }}</dt>
            <dd>{{ answerOf(entry) ? (answerOf(entry)! | translate) : entry.value }}</dd>
          } @empty {
            <dd>{{ 'MORVIK.PHRASE.NA' | translate }}</dd>
          }
        </dl>
      } @else {
        <vn-loading [of]="entries" />
      }
    </vn-dialog>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: minmax(0, auto) minmax(0, 1fr);
      gap: 0.75rem 1.5rem;
      margin: 0;
      font: var(--mat-sys-body-medium);
    }

    dt {
      color: var(--mat-sys-on-surface-variant);
    }

    dd {
      margin: 0;
      overflow-wrap: anywhere;

      &:only-child {
        grid-column: 1 / -1;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnJobInfo implements OnInit {
  private readonly writing = inject(JobWriting);

  readonly job = input.required<MorvikJob>();
  /** Sends requests for the box in which the dialog was opened. */
  readonly morvik = input.required<MorvikSrv>();
  readonly closed = output<unknown>();

  protected readonly entries = new Loading<MorvikExtraEntry[]>();

  ngOnInit(): void {
    // Required inputs have no value yet in the constructor, so they are first read here. Reading
    // them once also keeps job and service together if the request function runs later.
    const [job, morvik] = [this.job(), this.morvik()];
    // Nothing waits for this promise, since the template follows the state of `entries` instead.
    void this.entries.ask(() => this.writing.open(() => morvik.getExtraJobInfo(job.id), job, morvik));
  }

  /**
   * An id that `extraEntries` doesn't know gives `undefined`, so a new kind of entry still
   * appears, labelled with its id.
   */
  protected readonly nameOf = ({ id }: MorvikExtraEntry): TextKey | undefined => extraEntries[id];

  /**
   * "Yes" or "No" for the quality check; "No" also if it was not done. `undefined` for all other details of the job,
   * whose values are displayed unchanged.
   */
  protected answerOf({ id, value }: MorvikExtraEntry): TextKey | undefined {
    // The id is converted first, because a strict comparison of the text "5" with the number 5
    // would never match.
    if (Number(id) !== EXTRA_IDS.quality) {
      return undefined;
    }
    return isYes(value) ? 'MORVIK.PHRASE.YES' : 'MORVIK.PHRASE.NO';
  }
}
