import { Injectable, effect, inject, signal } from '@angular/core';

import { Auth } from '../../session/auth';
import { PageOwner } from '../../session/page-owner';
import { readStored } from '../../session/stored';
import { Unsaved, UnsavedInput } from './unsaved-input';

interface FormDraft {
  /** Identifies the form that can restore the input. */
  readonly form: string;
  readonly values: object;
  readonly unsaved: Unsaved;
}

/** What the browser stores: the values, and what the question before signing out calls them. */
interface StoredDraft {
  readonly title?: Pick<Unsaved, 'kind' | 'name'>;
}

/** Prefix of the session storage keys. */
const PREFIX = 'words of ';

/**
 * Stores unsaved input of forms that were removed without a question, for example because the session expired or a phone has
 * closed the page. The input is restored when the same form opens again.
 */
@Injectable({ providedIn: 'root' })
export class FormDrafts {
  private readonly auth = inject(Auth);
  private readonly unsavedInput = inject(UnsavedInput);
  private readonly drafts = signal<readonly FormDraft[]>([]);
  /** Forms whose input is stored only until the page is visible again, with what the browser has stored. */
  private readonly hidden = new Map<string, string | undefined>();

  constructor() {
    const pageOwner = inject(PageOwner);
    this.unsavedInput.add(() => this.waiting());
    const isHidden = signal(document.hidden);
    document.addEventListener('visibilitychange', () => {
      if (!document.hidden && [...this.hidden].some(([form, text]) => storedText(form) !== text)) {
        // The browser had frozen this page. Meanwhile another page of this tab has continued the input, or sent it.
        pageOwner.reload();
        return;
      }
      isHidden.set(document.hidden);
      this.storeHidden();
    });
    // Requests can end while the page is hidden.
    effect(() => isHidden() && this.storeHidden());
  }

  /**
   * Stores each `draft` of the `UnsavedInput` while the page is hidden. Call this right before a request that creates
   * something: if a phone closes the page before the response, only the stored draft tells that the item may exist.
   */
  storeHidden(): void {
    const mayStore = document.hidden && !this.auth.hasSignedOut();
    const all = mayStore ? this.unsavedInput.all() : [];
    this.hidden.forEach((_, form) => sessionStorage.removeItem(PREFIX + form));
    this.hidden.clear();
    for (const { draft, ...title } of all) {
      if (draft) {
        store(draft.form, draft.values, title);
        this.hidden.set(draft.form, storedText(draft.form));
      }
    }
  }

  /** `outliveReload` also writes the input to the browser's session storage. Only for input without secrets. */
  keep(form: string, values: object, unsaved: Unsaved, outliveReload = false): void {
    this.drafts.update((drafts) => [...drafts, { form, values, unsaved }]);
    if (outliveReload) {
      store(form, values, unsaved);
    }
  }

  /** Removes stored input that the service has saved in the meantime. */
  drop(saved: object): void {
    this.drafts.update((drafts) => drafts.filter(({ values }) => values !== saved));
  }

  has(form: string): boolean {
    return this.find(form) !== undefined;
  }

  /**
   * Returns the latest stored input of a form and removes it from the store. The next call returns the input stored
   * before it.
   */
  giveBack<Values extends object>(form: string): Values | undefined {
    const values = this.find(form);
    if (values) {
      this.drop(values);
      sessionStorage.removeItem(PREFIX + form);
    }
    return values as Values | undefined;
  }

  private find(form: string): object | undefined {
    return (
      this.drafts()
        .filter((draft) => draft.form === form)
        .at(-1)?.values ?? read(form)
    );
  }

  /** Returns the input that waits until its form opens again. An earlier page of this tab may have stored some of it. */
  private waiting(): readonly Unsaved[] {
    const drafts = this.drafts();
    const stored = Object.keys(sessionStorage)
      .filter((key) => key.startsWith(PREFIX))
      .map((key) => key.slice(PREFIX.length))
      .filter((form) => !this.hidden.has(form));
    return [
      ...drafts.map(({ form, unsaved }): Unsaved => ({
        ...unsaved,
        keptIn: stored.includes(form) ? 'storage' : 'memory',
      })),
      ...stored
        .filter((form) => !drafts.some((draft) => draft.form === form))
        .map((form): Unsaved => ({ kind: 'MISC.UNSAVED_TITLE', ...read(form)?.title, keptIn: 'storage' })),
    ];
  }
}

function store(form: string, values: object, { kind, name }: Unsaved): void {
  sessionStorage.setItem(PREFIX + form, JSON.stringify({ ...values, title: { kind, name } }));
}

/** Returns what the browser itself has stored, unlike `getItem`, which also knows what it has refused to store. */
const storedText = (form: string): string | undefined => sessionStorage[PREFIX + form];

const read = (form: string): StoredDraft | undefined =>
  readStored<StoredDraft>(PREFIX + form, {}, sessionStorage);
