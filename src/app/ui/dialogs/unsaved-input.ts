import { Injectable, inject, signal } from '@angular/core';

import { PageOwner } from '../../session/page-owner';
import type { TextKey } from '../../startup/translations';
import { Registered } from './registered';

/** Something that the user has written, chosen or changed, and that the service doesn't have yet. */
export interface Unsaved {
  readonly kind: TextKey;
  /** The beginning of a text, or the name of a file or an edited record. */
  readonly name?: string;
  /**
   * Where the input waits until its form opens again. `memory` is lost if the page reloads, `storage` is not. Absent while
   * the user is working on the input, or while it is being saved.
   */
  readonly keptIn?: 'memory' | 'storage';
  /**
   * What `FormDrafts` stores in the browser while the page is hidden, since phones close hidden pages. `form` identifies the
   * form that restores `values`. Only for texts that the user shares with others: other input may be private.
   */
  readonly draft?: { readonly form: string; readonly values: object };
  /** Whether the view asks a question of its own before signing out. */
  readonly hasOwnQuestion?: true;
}

/** A running request that saves something. `isLong` tells whether it is still uploading a file. */
interface Saving {
  readonly unsaved: Unsaved;
  readonly end: Promise<unknown>;
  readonly isLong: () => boolean;
}

/**
 * Knows all unsaved input of this window. Because of it, the browser asks before it closes or reloads the page, and
 * `SignOutQuestion` before signing out.
 */
@Injectable({ providedIn: 'root' })
export class UnsavedInput {
  private readonly sources = new Registered<() => readonly Unsaved[]>();
  private readonly running = signal<readonly Saving[]>([]);
  readonly savings = this.running.asReadonly();

  constructor() {
    const pageOwner = inject(PageOwner);
    window.addEventListener('beforeunload', (event) => {
      // Before signing out, the user has already agreed to lose all unsaved input.
      if (!pageOwner.isOver() && this.isLostByReload()) {
        event.preventDefault();
      }
    });
  }

  /** Registers a function that returns what is unsaved, as long as the calling view or service exists. */
  add(source: () => readonly Unsaved[]): void {
    this.sources.add(source);
  }

  /**
   * Registers a request that saves something, until it has ended. Signing out in this window waits for it, except as long
   * as `isLong` returns `true`.
   */
  async whileSaving<Result>(
    end: Promise<Result>,
    unsaved: Unsaved,
    isLong: () => boolean = () => false,
  ): Promise<Result> {
    const saving = { unsaved, end, isLong };
    this.running.update((savings) => [...savings, saving]);
    try {
      return await end;
    } finally {
      this.running.update((savings) => savings.filter((other) => other !== saving));
    }
  }

  /** What the user is writing comes after what was sent: `FormDrafts` stores only the last draft of each form. */
  all(): readonly Unsaved[] {
    const sent = this.running().map(({ unsaved }) => unsaved);
    return [...sent, ...this.sources.all().flatMap((source) => source())];
  }

  /** Whether something would be lost if the page was reloaded. */
  isLostByReload(): boolean {
    return this.all().some(({ keptIn }) => keptIn !== 'storage');
  }

  /** Whether the user is working on something, or it is being saved. The open page must not close by itself then. */
  isUnderWay(): boolean {
    return this.all().some(({ keptIn }) => !keptIn);
  }
}
