/*
 * Lets the user type the required hours and minutes of a day and hands them to the parent for
 * confirmation. Typed text lives in a model that the parent can keep, and the known hours show
 * through while it is undefined. On submit the time is checked against the time worked: an invalid
 * one only sets a message, a valid one is passed to the callback from the parent. The message
 * under the fields comes from that check or from a failed sending, and typing clears both.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  model,
  signal,
} from '@angular/core';
import { mdiCheck } from '@mdi/js';

import type { MorvikUserDay } from '../../../../contract/morvik';
import { changesIn } from '../../../core/merge-changes';
import { nextFrame } from '../../../core/next-frame';
import { TranslatePipe } from '../../../startup/translate-pipe';
import type { TextKey } from '../../../startup/translations';
import { backgroundSending } from '../../../ui/dialogs/background-sending';
import { focusBeside } from '../../../ui/focus-beside';
import { VnIcon } from '../../../ui/vn-icon';
import { Confirmed, workedOn } from './hours-confirmation';
import { TypedTime, remainingOf, requiredOn } from './required-hours';

/**
 * The names must be the keys of TypedTime, since the template reads and writes the typed time by
 * them. The colon stands before every part but the first.
 */
const parts = [
  { name: 'hours', label: 'MORVIK.HOURS', tooMany: 'MORVIK.TOO_MANY_HOURS' },
  { name: 'minutes', label: 'MORVIK.MINUTES', tooMany: 'MORVIK.TOO_MANY_MINUTES' },
] as const;

/**
 * Counts the instances on the page, so that each gets its own id and its fields refer to their own
 * message.
 */
let fields = 0;

/** Fields for the required working hours of a day that is not confirmed yet. */
@Component({
  selector: 'vn-required-hours',
  imports: [TranslatePipe, VnIcon],
  template: `
    @let note = problem() || sending.failure() ? id : null;
    <form novalidate (submit)="$event.preventDefault(); onWorkingHourchange()">
      @for (part of parts; track part.name) {
        @if (!$first) {
          :
        }
        <input
          #field
          inputmode="numeric"
          autocomplete="off"
          maxlength="4"
          [value]="time()[part.name]"
          [attr.aria-label]="(part.label | translate) + ', ' + name()"
          [attr.aria-invalid]="[part.tooMany, 'MORVIK.NO_TIME'].includes(problem()!) || null"
          [attr.aria-describedby]="note"
          (input)="type(part.name, field.value)"
        />
      }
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
  /** The day in words, for accessible names and messages. */
  readonly name = input.required<string>();
  /** What the user has typed, or `undefined` to show the known hours of the day. */
  readonly typed = model<TypedTime>();
  /**
   * A function instead of an output, because the component has to wait for its promise to know
   * when sending has ended or failed.
   */
  readonly confirm = input.required<(day: MorvikUserDay, confirmed: Confirmed) => Promise<unknown>>();

  protected readonly time = computed(() => this.typed() ?? requiredOn(this.day()));
  protected readonly icon = mdiCheck;
  protected readonly parts = parts;
  protected readonly id = `vn-required-hours-${(fields += 1)}`;
  protected readonly problem = signal<TextKey | undefined>(undefined);
  protected readonly sending = backgroundSending(() => this.name());

  protected type(part: keyof TypedTime, text: string): void {
    this.problem.set(undefined);
    this.sending.forgive();
    // The other part is taken along from what is shown, so the typed time is always complete, even
    // after a change to one field.
    const typed = { ...this.time(), [part]: text };
    // Text that matches the known hours again is dropped: whoever turns 8 into 9 and back to 8
    // leaves undefined behind, and the fields follow the day once more.
    this.typed.set(changesIn(requiredOn(this.day()), typed) && typed);
  }

  protected async onWorkingHourchange(): Promise<void> {
    // With 8:20 worked and 9:00 typed, this leaves 2,400 seconds. A time that is already reached
    // comes back as a problem and is not sent.
    const confirmed = remainingOf(this.time(), workedOn(this.day()));
    if ('problem' in confirmed) {
      this.problem.set(confirmed.problem);
    } else {
      // The fields disappear once the hours are confirmed. Keep the focus nearby.
      const restoreFocus = focusBeside();
      await this.sending.run(() => this.confirm()(this.day(), confirmed));
      await restoreFocus();
    }
    // Scroll to the message below the fields, which may be outside of the visible area.
    await nextFrame();
    this.host.scrollIntoView({ block: 'nearest' });
  }
}
