import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  output,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnLoading } from '../../ui/vn-loading';
import { attachmentKinds } from './attachment-kinds';
import type { AttachmentSlot } from './attachment-slot';
import { VnAttachmentHead } from './vn-attachment-head';

/** The editor of what comes with a message, whatever its kind, and the ways out of it. */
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
  /** The user has just asked for it. One that a draft brings back must not take the focus. */
  readonly focused = input(false);
  /** Something else is to be attached. */
  readonly back = output();
  readonly closed = output();

  protected readonly kind = computed(() => attachmentKinds[this.slot().activeTab()!]);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      if (this.focused()) {
        // Until there is something to fill in, the keyboard waits here.
        this.slot().loading.answer();
        // Whoever goes on writing, after pasting a picture for example, must not lose a word.
        const writing = document.activeElement?.closest('input, textarea');
        if (!writing || host.contains(writing)) {
          (host.querySelector<HTMLElement>('input, select') ?? host).focus();
        }
      }
    });
  }
}
