import { Injector, computed, inject, runInInjectionContext, signal } from '@angular/core';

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
  private readonly injector = inject(Injector);
  private readonly translations = inject(Translations);
  private readonly wanted = signal<AttachmentTab | undefined>(undefined);
  /** Files that came before the code that takes them. */
  private early: File[] = [];
  private readonly turnedAway = signal(false);
  /** What each kind held when it was opened or left: who looks at another one may come back. */
  private readonly written = new Map<AttachmentTab, Extradata | undefined>();

  readonly loading = new Loading<Attachment>();
  readonly activeTab = computed(() => this.loading.answer()?.tab?.() ?? this.wanted());
  readonly isReady = computed(() => !this.activeTab() || this.loading.answer()?.isComplete() === true);
  /** Files that are dropped now find their place. */
  readonly takesFiles = computed(() => !this.activeTab() || this.loading.answer()?.files !== undefined);
  readonly hasUnfinished = computed(() => this.loading.answer()?.files?.hasUnfinished() === true);
  /** Files came for what a draft has brought back, and it takes none. */
  readonly hasTurnedAway = this.turnedAway.asReadonly();

  open(tab: AttachmentTab, draft?: Extradata): void {
    this.clear();
    this.wanted.set(tab);
    const kept = draft ?? this.written.get(tab);
    this.written.set(tab, kept);
    void this.loading.ask(async (left) => {
      const Attachment = await loaded(
        attachmentKinds[tab].load(),
        this.translations.get('NOTIFICATIONS.ON_ERROR'),
      );
      const attachment = runInInjectionContext(this.injector, () => new Attachment(kept, tab));
      if (!left.aborted) {
        const early = this.early.splice(0);
        attachment.files?.add(early);
        this.turnedAway.set(early.length > 0 && !attachment.files);
      }
      return attachment;
    });
  }

  /** Dropped or pasted. */
  add(files: readonly File[]): void {
    const attachment = this.loading.answer();
    if (attachment) {
      attachment.files?.add(files);
    } else {
      if (!this.activeTab()) {
        this.open('ridirer');
      }
      this.early.push(...files);
    }
  }

  /** Files are gone for good, words are not. */
  clear(): void {
    this.loading.answer()?.files?.end();
    const wanted = this.wanted();
    if (wanted) {
      this.written.set(wanted, this.keep()?.extradata);
    }
    this.wanted.set(undefined);
    this.early = [];
    this.turnedAway.set(false);
    this.loading.clear();
  }

  request(): Pick<NewMessage, 'extracontent' | 'extradata'> {
    const attachment = this.loading.answer();
    return attachment
      ? { extracontent: attachment.extracontent, extradata: attachment.extradata() }
      : { extracontent: '', extradata: { type: '' } };
  }

  /** Tells what the request of now lacks until the moment when it goes out. The slot may be empty by then. */
  latest(): (told: Extradata) => Promise<Partial<Extradata>> {
    const attachment = this.loading.answer();
    return async (told) => attachment?.latest?.(told) ?? {};
  }

  /** For a draft. Its editor may not have arrived yet. */
  keep(): KeptAttachment | undefined {
    const activeTab = this.activeTab();
    const attachment = this.loading.answer();
    if (!activeTab || attachment?.isEmpty()) {
      return undefined;
    }
    const extradata = attachment ? attachment.extradata() : this.written.get(activeTab);
    return extradata && { activeTab, extradata };
  }
}
