/*
 * Asks for confirmation and then sets the verified state of all jobs of a day with one request. A
 * click first stores the wanted state in `wish`, which takes precedence over `areAllVerified()` in
 * the checkbox while the question is open and the change is running. Afterwards `wish` is cleared,
 * and the checkbox follows the list again, whether the change was made or cancelled.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject, input, signal } from '@angular/core';

import { formatDate, readTime } from '../../../core/dates';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { removing } from '../../../ui/dialogs/removing';
import { VnTick } from '../../../ui/forms/vn-tick';
import { MorvikSrv } from '../morvik-srv';
import type { ChosenJobs } from './chosen-jobs';

/** Checkbox that marks all jobs of the day, or of the chosen operation, as verified or as not verified. */
@Component({
  selector: 'vn-verify-all',
  imports: [TranslatePipe, VnTick],
  template: `
    <vn-tick [checked]="wish() ?? jobs().areAllVerified()" (checkedChange)="showConfirm($event)">
      @if (jobs().operation().name; as name) {
        {{ 'MORVIK.PHRASE.LABEL_59' | translate }}<b>{{ name }}</b>
        {{ 'MORVIK.PHRASE.LABEL_60' | translate }}
      } @else {
        {{ 'MORVIK.PHRASE.LABEL_46' | translate }}
      }
    </vn-tick>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVerifyAll {
  private readonly host = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly confirmed = removing();
  private readonly morvikSrv = inject(MorvikSrv);
  private readonly translations = inject(Translations);

  readonly jobs = input.required<ChosenJobs>();

  /** The state that the user has clicked, until the change is done or cancelled. */
  protected readonly wish = signal<boolean | undefined>(undefined);

  protected async showConfirm(isDone: boolean): Promise<void> {
    const jobs = this.jobs();
    // Day, operation and service are taken before the question is asked, so the change applies to
    // exactly what the question names, even if the selection is different by the time the user
    // confirms.
    const [day, { id, name }, morvik] = [jobs.ofDay.day(), jobs.operation(), this.morvikSrv.copy()];
    // With an operation there are two texts, and `join(name)` below puts its name between them:
    // "Verify all jobs of " and "?" would become "Verify all jobs of Milling?". Without a name
    // there is a single text, so `join` adds nothing.
    const texts: TextKey[] = name
      ? ['MORVIK.PHRASE.LABEL_62', isDone ? 'MORVIK.PHRASE.LABEL_63' : 'MORVIK.PHRASE.LABEL_64']
      : [isDone ? 'MORVIK.PHRASE.LABEL_49' : 'MORVIK.PHRASE.LABEL_48'];
    const dayName = formatDate(readTime(day), this.translations.lang());
    // `false` is a wish too, and `??` in the template respects it: if all jobs are verified and
    // the user clears the box, it stays cleared during the question.
    this.wish.set(isDone);
    const change = {
      name: `${name || this.translations.get('MORVIK.PHRASE.LABEL_1')}, ${dayName}`,
      heading: this.translations.get('MORVIK.PHRASE.LABEL_47'),
      question: texts.map((text) => this.translations.get(text)).join(name),
      run: async () => {
        // Only verifying needs this check. It comes before the change, so if it rejects, no job is
        // marked.
        if (isDone) {
          await jobs.checkShown(morvik);
        }
        await morvik.markAllDone(isDone, day, id);
        // The response doesn't contain the page of jobs that is shown, so load that page again.
        await jobs.load();
      },
      progress: 'MORVIK.PROCESSING',
      isHarmless: true,
      done: 'MISC.SAVED',
    } as const;
    await this.confirmed(change, this.host);
    // The list was already reloaded within `run`, so after a successful change the checkbox
    // doesn't jump back to the old state for a moment.
    this.wish.set(undefined);
  }
}
