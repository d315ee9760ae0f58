import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { mdiCheck } from '@mdi/js';

import type { MorvikUserDay } from '../../../../contract/morvik';
import { nextFrame } from '../../../core/next-frame';
import { TranslatePipe } from '../../../startup/translate-pipe';
import type { TextKey } from '../../../startup/translations';
import { lastingSending } from '../../../ui/dialogs/lasting-sending';
import { focusBeside } from '../../../ui/focus-beside';
import { VnIcon } from '../../../ui/vn-icon';
import { remainingOf } from './required-hours';

/** What a day is confirmed with. */
export interface Confirmed {
  readonly required: string;
  readonly remaining: number;
}

let fields = 0;

/** How long somebody should have worked on a day, until it is confirmed. */
@Component({
  selector: 'vn-required-hours',
  imports: [TranslatePipe, VnIcon],
  template: `
    @let note = problem() || sending.failure() ? id : null;
    <form novalidate (submit)="$event.preventDefault(); onWorkingHourchange()">
      <input
        #hours
        inputmode="numeric"
        autocomplete="off"
        maxlength="4"
        [value]="typed().hours"
        [attr.aria-label]="('MORVIK.HOURS' | translate) + ', ' + name()"
        [attr.aria-invalid]="problem() ? true : null"
        [attr.aria-describedby]="note"
        (input)="type({ hours: hours.value })"
      />
      :
      <input
        #minutes
        inputmode="numeric"
        autocomplete="off"
        maxlength="4"
        [value]="typed().minutes"
        [attr.aria-label]="('MORVIK.MINUTES' | translate) + ', ' + name()"
        [attr.aria-invalid]="problem() ? true : null"
        [attr.aria-describedby]="note"
        (input)="type({ minutes: minutes.value })"
      />
      <button
        type="submit"
        class="vn-button quiet"
        [title]="'MORVIK.PHRASE.LABEL_55' | translate"
        [attr.aria-disabled]="sending.underWay() || null"
      >
        <vn-icon [path]="icon" />
        <span>
          {{ 'MORVIK.PHRASE.LABEL_55' | translate }}
          <span class="vn-unseen">{{ name() }}</span>
        </span>
      </button>
    </form>
    @if (note) {
      <p role="alert" [id]="id">
        @if (problem(); as problem) {
          {{ problem | translate }}
        } @else {
          {{ sending.failure()?.error }}
        }
      </p>
    }
  `,
  styleUrl: './vn-required-hours.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRequiredHours {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly day = input.required<MorvikUserDay>();
  /** Of the day, in words. */
  readonly name = input.required<string>();
  readonly confirm = input.required<(day: MorvikUserDay, confirmed: Confirmed) => Promise<unknown>>();
  /** There is something that was not confirmed. */
  readonly changed = output();

  protected readonly typed = linkedSignal(() => {
    const { workingDuration_hour, workingDuration_minute } = this.day();
    return { hours: `${workingDuration_hour ?? ''}`, minutes: `${workingDuration_minute ?? ''}` };
  });

  protected readonly icon = mdiCheck;
  protected readonly id = `vn-required-hours-${(fields += 1)}`;
  protected readonly problem = signal<TextKey | undefined>(undefined);
  protected readonly sending = lastingSending(() => this.name());

  protected type(part: { hours: string } | { minutes: string }): void {
    this.problem.set(undefined);
    this.sending.forgive();
    this.typed.update((typed) => ({ ...typed, ...part }));
    this.changed.emit();
  }

  protected async onWorkingHourchange(): Promise<void> {
    const confirmed = remainingOf(this.typed(), this.day().raw_duration_overlapped);
    if ('problem' in confirmed) {
      this.problem.set(confirmed.problem);
    } else {
      // What was confirmed can't be typed any more.
      const goOn = focusBeside();
      await this.sending.run(() => this.confirm()(this.day(), confirmed));
      await goOn();
    }
    // What is said may lie below the edge.
    await nextFrame();
    this.host.scrollIntoView({ block: 'nearest' });
  }
}
