import { Injector, computed, inject, runInInjectionContext, signal } from '@angular/core';

import { Loading } from '../../core/loading';
import type { Extradata, NewMessage } from '../../stores/message-service';
import { LazyCode } from '../../ui/lazy-code';
import type { Attachment } from './attachment';
import { AttachmentTab, attachmentKinds } from './attachment-kinds';

/** An attachment as a draft stores it. */
export interface KeptAttachment {
  activeTab: AttachmentTab;
  extradata: Extradata;
}

/** Holds the attachment of a message. A message has one at most. */
export class AttachmentSlot {
  private readonly injector = inject(Injector);
  private readonly lazyCode = inject(LazyCode);
  private readonly wanted = signal<AttachmentTab | undefined>(undefined);
  /** Files added while the code of the editor is still loading. */
  private early: File[] = [];
  private readonly turnedAway = signal(false);
  private kept?: Extradata;
  /** The last closed attachment with content. Drafts store it until another attachment has content. */
  private replaced?: KeptAttachment;
  /** Attachments opened before, by kind. Returning to a kind restores what was entered. */
  private readonly left = new Map<AttachmentTab, Attachment>();

  readonly loading = new Loading<Attachment>();
  readonly activeTab = computed(() => this.loading.answer()?.tab?.() ?? this.wanted());
  readonly isReady = computed(() => !this.activeTab() || this.loading.answer()?.isComplete() === true);
  /** Whether the user can add files. True until an attachment that takes no files has loaded. */
  readonly takesFiles = computed(() => {
    const attachment = this.loading.answer();
    return !attachment || attachment.files !== undefined;
  });
  readonly unfinished = computed(() => this.loading.answer()?.files?.unfinished() ?? []);
  /** Whether files were added to an attachment that takes none. */
  readonly hasTurnedAway = this.turnedAway.asReadonly();

  open(tab: AttachmentTab, kept?: Extradata, start?: Date): void {
    this.clear();
    if (this.replaced?.activeTab === tab) {
      this.replaced = undefined;
    }
    this.wanted.set(tab);
    this.kept = kept;
    void this.loading.ask(async (abortSignal) => {
      const Attachment = await this.lazyCode.load(attachmentKinds[tab].load());
      const before = this.left.get(tab);
      const attachment = before ?? runInInjectionContext(this.injector, () => new Attachment(kept, tab));
      if (!abortSignal.aborted) {
        const early = this.early.splice(0);
        attachment.files?.add(early);
        this.turnedAway.set(early.length > 0 && !attachment.files);
        if (start && !before) {
          attachment.moveTo?.(start);
        }
      }
      return attachment;
    });
  }

  /** Adds dropped or pasted files. Without an attachment, opens the editor for documents. */
  add(files: readonly File[]): void {
    const attachment = this.loading.answer();
    if (attachment) {
      attachment.files?.add(files);
      this.turnedAway.set(!attachment.files);
    } else {
      if (!this.activeTab()) {
        this.open('ridirer');
      }
      this.early.push(...files);
    }
  }

  /** Closes the editor. What was entered is kept, in case the user returns to this kind. */
  clear(): void {
    this.replaced = this.keep();
    const attachment = this.loading.answer();
    if (attachment) {
      this.left.set(this.activeTab()!, attachment);
    }
    this.wanted.set(undefined);
    this.early = [];
    this.turnedAway.set(false);
    this.loading.clear();
  }

  /**
   * Removes the attachment together with its files, or the one whose editor was left for the tiles. Drafts don't store it any
   * more.
   */
  drop(): void {
    this.loading.answer()?.files?.end();
    this.clear();
    this.replaced = undefined;
  }

  /** Stops all uploads, including those of attachments that were closed before. */
  end(): void {
    this.clear();
    this.left.forEach(({ files }) => files?.end());
  }

  request(): Pick<NewMessage, 'extracontent' | 'extradata'> {
    const attachment = this.loading.answer();
    return attachment
      ? { extracontent: attachment.extracontent, extradata: attachment.extradata() }
      : { extracontent: '', extradata: { type: '' } };
  }

  /**
   * Returns a function that renews the fields that expire soon, to be called right before sending. It renews those of
   * the attachment that is open now, even if the user closes it in the meantime.
   */
  latest(): (extradata: Extradata) => Promise<Partial<Extradata>> {
    const attachment = this.loading.answer();
    return async (extradata) => attachment?.latest?.(extradata) ?? {};
  }

  /**
   * Returns the attachment as a draft stores it. While the editor of a restored attachment is loading, returns the
   * content from the previous draft.
   */
  keep(): KeptAttachment | undefined {
    const activeTab = this.activeTab();
    const attachment = this.loading.answer();
    if (!activeTab || attachment?.isEmpty()) {
      return this.replaced;
    }
    const extradata = attachment ? attachment.extradata() : this.kept;
    return extradata && { activeTab, extradata };
  }
}
