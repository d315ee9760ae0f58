import { Injectable, Injector, inject, runInInjectionContext, signal } from '@angular/core';

import type { Message, Reply } from '../../../contract/messages';
import { BoxScope } from '../../core/box-scope';
import { comebacks } from '../../core/comebacks';
import { Translations } from '../../startup/translations';
import { MessageService } from '../../stores/message-service';
import { FormDrafts } from '../dialogs/form-drafts';
import { UnsavedInput } from '../dialogs/unsaved-input';
import { Draft, DraftOptions, StoredDraft } from './draft';

/** `edit` changes the text of a message or reply, `reply` answers a message. */
type Kind = 'edit' | 'reply';

/** Identifies the form that a draft is written in. */
const formOf = (kind: Kind, id: string) => `${kind} ${id}`;

/**
 * All drafts of messages and replies. They are kept outside of the cards, since scrolling and navigating remove cards
 * from the page.
 */
@Injectable({ providedIn: 'root' })
export class MessageDrafts {
  private readonly formDrafts = inject(FormDrafts);
  private readonly injector = inject(Injector);
  private readonly messageService = inject(MessageService);
  private readonly translations = inject(Translations);
  private readonly drafts = signal<ReadonlyMap<string, Draft>>(new Map());

  constructor() {
    comebacks().subscribe(() => this.drafts().forEach((draft) => void draft.lookAgain()));
    inject(BoxScope).join(() => this.keep((draft) => draft.isChanged()));
    inject(UnsavedInput).add(() =>
      [...this.drafts()]
        .filter(([, draft]) => draft.isChanged())
        .map(([form, draft]) => ({
          kind: draft.kind,
          name: draft.text(),
          draft: { form, values: draft.stored() },
        })),
    );
  }

  get(kind: Kind, id: string): Draft | undefined {
    return this.drafts().get(formOf(kind, id));
  }

  /** Whether the user was writing a draft when a phone closed the page. It returns as soon as the same draft begins. */
  isStored(kind: Kind, id: string): boolean {
    return this.formDrafts.has(formOf(kind, id));
  }

  /** Whether the user is writing a reply to a message, or editing it. */
  isOpen(id: string): boolean {
    return !!(this.get('edit', id) ?? this.get('reply', id));
  }

  /**
   * Starts to edit a message or reply. `find` loads its latest version, and `show` updates its text wherever it is
   * shown.
   */
  edit<Edited extends Message | Reply>(
    edited: Edited,
    find: () => Promise<Edited | undefined>,
    show: (latest: Edited) => void,
  ): Draft {
    const { id, content } = edited;
    return this.begin('edit', id, {
      start: content,
      where: () => this.translations.get('MISC.EDIT_WAITS'),
      find: async () => {
        const latest = await find();
        if (latest && latest.content !== content) {
          show(latest);
        }
        return latest?.content;
      },
      request: async (text) => {
        await this.messageService.update(id, text);
        show({ ...edited, content: text });
      },
    });
  }

  /** Returns the existing draft, if any. Otherwise starts a new one. */
  begin(kind: Kind, id: string, options: DraftOptions): Draft {
    const existing = this.get(kind, id);
    if (existing) {
      return existing;
    }
    const form = formOf(kind, id);
    const stored = this.formDrafts.giveBack<StoredDraft>(form);
    const close = () => this.keep((other) => other !== draft);
    const draft: Draft = runInInjectionContext(this.injector, () => new Draft(options, close, stored));
    this.drafts.update((drafts) => new Map(drafts).set(form, draft));
    return draft;
  }

  private keep(isKept: (draft: Draft) => boolean): void {
    this.drafts.update((drafts) => new Map([...drafts].filter(([, draft]) => isKept(draft))));
  }
}
