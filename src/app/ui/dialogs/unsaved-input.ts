import { Injectable, inject, signal } from '@angular/core';

import { PageOwner } from '../../session/page-owner';
import type { TextKey } from '../../startup/translations';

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
  private readonly sources = signal<readonly (() => readonly Unsaved[])[]>([]);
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

  /** Registers a function that returns what is unsaved. Returns a function that removes it. */
  add(source: () => readonly Unsaved[]): () => void {
    this.sources.update((sources) => [...sources, source]);
    return () => this.sources.update((sources) => sources.filter((other) => other !== source));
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

  all(): readonly Unsaved[] {
    return [...this.sources().flatMap((source) => source()), ...this.running().map(({ unsaved }) => unsaved)];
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
