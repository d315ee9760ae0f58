import { Injector, computed, inject, runInInjectionContext, signal } from '@angular/core';

import { Loading } from '../../core/loading';
import { loaded } from '../../session/loaded';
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
  private kept?: Extradata;
  /** Whoever only looks at another kind has not given up what was written before. */
  private replaced?: KeptAttachment;
  /** Who looks at what else can come along may come back, and finds each kind as it was. */
  private readonly left = new Map<AttachmentTab, Attachment>();

  readonly loading = new Loading<Attachment>();
  readonly activeTab = computed(() => this.loading.answer()?.tab?.() ?? this.wanted());
  readonly isReady = computed(() => !this.activeTab() || this.loading.answer()?.isComplete() === true);
  /** Files that are dropped now find their place, also before the code that takes them. */
  readonly takesFiles = computed(() => {
    const attachment = this.loading.answer();
    return !attachment || attachment.files !== undefined;
  });
  readonly hasUnfinished = computed(() => this.loading.answer()?.files?.hasUnfinished() === true);
  /** Files came for something that takes none. */
  readonly hasTurnedAway = this.turnedAway.asReadonly();

  open(tab: AttachmentTab, kept?: Extradata, start?: Date): void {
    this.clear();
    if (this.replaced?.activeTab === tab) {
      this.replaced = undefined;
    }
    this.wanted.set(tab);
    this.kept = kept;
    void this.loading.ask(async (left) => {
      const Attachment = await loaded(
        attachmentKinds[tab].load(),
        this.translations.get('NOTIFICATIONS.ON_ERROR'),
      );
      const before = this.left.get(tab);
      const attachment = before ?? runInInjectionContext(this.injector, () => new Attachment(kept, tab));
      if (!left.aborted) {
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

  /** Dropped or pasted. */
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

  /** Something else may take its place. */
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

  /** Its files are taken off for good. */
  drop(): void {
    this.loading.answer()?.files?.end();
    this.clear();
    this.replaced = undefined;
  }

  /** Nothing goes up any more, whatever the kind. */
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

  /** Hands back what completes the present request at the moment when it goes out. The slot may be empty by then. */
  latest(): (told: Extradata) => Promise<Partial<Extradata>> {
    const attachment = this.loading.answer();
    return async (told) => attachment?.latest?.(told) ?? {};
  }

  /** For a draft. Its editor may not have arrived yet. */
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
