import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterEveryRender,
  afterRenderEffect,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { firstInvalid } from '../../ui/forms/vn-form';
import { VnLoading } from '../../ui/vn-loading';
import { attachmentKinds } from './attachment-kinds';
import type { AttachmentSlot } from './attachment-slot';
import { VnAttachmentHead } from './vn-attachment-head';

/** The editor of the attachment, with buttons to choose another kind of attachment and to remove it. */
@Component({
  selector: 'vn-attachment-area',
  imports: [NgComponentOutlet, TranslatePipe, VnAttachmentHead, VnLoading],
  templateUrl: './vn-attachment-area.html',
  styleUrl: './vn-attachment-area.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'group', tabindex: '-1', 'aria-labelledby': 'vn-attachment-title' },
})
export class VnAttachmentArea {
  readonly slot = input.required<AttachmentSlot>();
  /**
   * Whether the editor takes the focus, because the user has just opened it. If the attachment comes from a draft, the
   * focus stays where it is.
   */
  readonly focused = input(false);
  /** Emits when the user wants to choose another kind of attachment. */
  readonly back = output();
  readonly closed = output();

  protected readonly kind = computed(() => attachmentKinds[this.slot().activeTab()!]);

  private readonly invalid = signal('');
  /** Label of the first field that is missing or wrong. Empty before the user has typed anything here. */
  readonly toComplete = computed(() => {
    const invalid = this.invalid();
    return invalid && !this.slot().loading.answer()?.isEmpty() ? invalid : '';
  });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Each editor has fields of its own, so ask the browser which of them is invalid.
    afterEveryRender({
      read: () => {
        const control = firstInvalid(host);
        const label = control?.labels?.[0]?.textContent ?? control?.ariaLabel ?? '';
        this.invalid.set(label.replace('*', '').trim());
      },
    });
    afterRenderEffect(() => {
      if (this.focused()) {
        // Read the signal, so that this effect runs again when the editor has loaded. Until then the host element has
        // the focus.
        this.slot().loading.answer();
        // Don't take the focus from a text field outside: the user may go on typing after pasting a picture.
        const writing = document.activeElement?.closest('input, textarea');
        if (!writing || host.contains(writing)) {
          (host.querySelector<HTMLElement>('input:not([hidden]), select, [vnFileButton]') ?? host).focus();
        }
      }
    });
  }
}
