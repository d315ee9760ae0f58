/*
 * Lays the jobs of one day over the dialog with the operator's month. The host element surrounds
 * the section, so a press and click on the host itself count as outside and ask the parent to
 * close the panel. Escape and the button do the same. The panel doesn't remove itself: it only
 * emits, and the parent decides.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  output,
} from '@angular/core';

import type { MorvikUserHours } from '../../../../contract/morvik';
import { formatDay, readTime } from '../../../core/dates';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnHoldFocus } from '../../../ui/dialogs/vn-hold-focus';
import { close } from '../../../ui/icons';
import { VnIcon } from '../../../ui/vn-icon';
import type { MorvikSrv } from '../morvik-srv';
import { VnUserJobs } from './vn-user-jobs';

/** A day of an operator, over most of the dialog with their month. */
@Component({
  selector: 'vn-user-day-panel',
  imports: [TranslatePipe, VnHoldFocus, VnIcon, VnUserJobs],
  template: `
    <section vnHoldFocus role="dialog" aria-modal="true" [attr.aria-label]="heading()">
      <header>
        <h3>{{ heading() }}</h3>
        <button
          type="button"
          class="vn-icon-button"
          [attr.aria-label]="'VERBS.CLOSE' | translate"
          (click)="closed.emit()"
        >
          <vn-icon [path]="cross" />
        </button>
      </header>
      <vn-user-jobs [user]="user()" [day]="day()" [morvik]="morvik()" [label]="heading()" />
    </section>
  `,
  styleUrl: './vn-user-day-panel.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(pointerdown)': 'pressed = $event.target',
    '(click)': 'closeFromOutside($event)',
    '(keydown.escape)': '$event.preventDefault(); closed.emit()',
  },
})
export class VnUserDayPanel {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly lang = inject(Translations).lang;

  readonly user = input.required<MorvikUserHours>();
  readonly day = input.required<string>();
  readonly morvik = input.required<MorvikSrv>();
  readonly closed = output();

  /**
   * Serves as the visible title, the accessible name of the section and the label of the jobs, so
   * these can't differ.
   */
  protected readonly heading = computed(
    () => `${formatDay(readTime(this.day()), this.lang())}, ${this.user().userName}`,
  );
  protected readonly cross = close;
  /**
   * Set by each pointerdown within the host, before the click that follows it.
   */
  protected pressed: EventTarget | null = null;

  /** Not at the end of a movement that began inside, when text is selected for example. */
  protected closeFromOutside({ target }: Event): void {
    // Both ends must be on the host itself. If text is selected from inside and the pointer is
    // released outside, the click is reported on the host, but the press was on an inner element,
    // so the panel stays open.
    if (target === this.host && target === this.pressed) {
      this.closed.emit();
    }
  }
}
