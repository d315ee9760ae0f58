import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  inject,
  output,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { close } from '../../ui/icons';
import { VnIcon } from '../../ui/vn-icon';
import { AttachmentTab, attachmentKinds } from './attachment-kinds';

/** Offers what can come with a message. */
@Component({
  selector: 'vn-attachment-popup',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-attachment-popup.html',
  styleUrl: './vn-attachment-popup.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachmentPopup {
  /** With nothing when none is wanted. */
  readonly closeAttach = output<AttachmentTab | undefined>();

  protected readonly attachList = Object.entries(attachmentKinds).map(([type, kind]) => ({
    ...kind,
    type: type as AttachmentTab,
  }));
  protected readonly cross = close;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => host.querySelector('button')?.focus());
  }
}
