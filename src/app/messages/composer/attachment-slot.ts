import { computed, inject, signal } from '@angular/core';

import { Loading } from '../../core/loading';
import { loaded } from '../../session/failure-styles';
import { Translations } from '../../startup/translations';
import type { Extradata, NewMessage } from '../../stores/message-service';
import type { Attachment } from './attachment';
import { AttachmentTab, attachmentKinds } from './attachment-kinds';

/** What a draft keeps of an attachment. */
export interface KeptAttachment {
  activeTab: AttachmentTab;
  extradata: Extradata;
}

/** Has room for the one thing that can come with a message. */
export class AttachmentSlot {
  private readonly translations = inject(Translations);
  private readonly wanted = signal<AttachmentTab | undefined>(undefined);
  private kept?: Extradata;

  readonly loading = new Loading<Attachment>();
  readonly activeTab = this.wanted.asReadonly();
  readonly isReady = computed(() => !this.activeTab() || this.loading.answer()?.isComplete() === true);

  /** False for what cannot come with a message yet. */
  open(tab: AttachmentTab, kept?: Extradata): boolean {
    const kind = attachmentKinds[tab];
    if (!kind) {
      return false;
    }
    this.clear();
    this.wanted.set(tab);
    this.kept = kept;
    void this.loading.ask(async () => {
      const Attachment = await loaded(kind.load(), this.translations.get('NOTIFICATIONS.ON_ERROR'));
      return new Attachment(kept);
    });
    return true;
  }

  clear(): void {
    this.wanted.set(undefined);
    this.loading.clear();
  }

  request(): Pick<NewMessage, 'extracontent' | 'extradata'> {
    const attachment = this.loading.answer();
    return attachment
      ? { extracontent: attachment.extracontent, extradata: attachment.extradata() }
      : { extracontent: '', extradata: { type: '' } };
  }

  /** For a draft. Its editor may not have arrived yet. */
  keep(): KeptAttachment | undefined {
    const activeTab = this.activeTab();
    const attachment = this.loading.answer();
    const extradata = attachment ? !attachment.isEmpty() && attachment.extradata() : this.kept;
    return activeTab && extradata ? { activeTab, extradata } : undefined;
  }
}
