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
import { mdiArrowLeft } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { close } from '../../ui/icons';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { attachmentKinds } from './attachment-kinds';
import type { AttachmentSlot } from './attachment-slot';

/** The editor of what comes with a message, whatever its kind, and the ways out of it. */
@Component({
  selector: 'vn-attachment-area',
  imports: [CapitalPipe, NgComponentOutlet, TranslatePipe, VnIcon, VnLoading],
  templateUrl: './vn-attachment-area.html',
  styleUrl: './vn-attachment-area.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'group', 'aria-labelledby': 'vn-attachment-title' },
})
export class VnAttachmentArea {
  readonly slot = input.required<AttachmentSlot>();
  /** The user has just asked for it. One that a draft brings back must not take the focus. */
  readonly focused = input(false);
  /** Something else is to be attached. */
  readonly back = output();
  readonly closed = output();

  protected readonly kind = computed(() => attachmentKinds[this.slot().activeTab()!]!);
  protected readonly icons = { back: mdiArrowLeft, close };

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      if (this.slot().loading.answer() && this.focused()) {
        host.querySelector('input')?.focus();
      }
    });
  }
}
