import { Injectable, inject } from '@angular/core';

import { Auth } from '../../session/auth';
import { isLike, readStored } from '../../session/stored';

type Kind = 'app_search_history' | 'search_history';

/** Stored search texts of each user, oldest first. */
interface History {
  history: { user: number; search: string[] }[];
}

const MOST_TEXTS = 10;
const MOST_SUGGESTIONS = 2;

/** Recent searches of each user of this browser. Lists and messages have separate histories. */
@Injectable({ providedIn: 'root' })
export class SearchHistory {
  private readonly auth = inject(Auth);

  remember(kind: Kind, text: string): void {
    const user = this.auth.user()?.id;
    const known = this.textsOf(kind);
    if (!text.trim() || !user || known.includes(text)) {
      return;
    }
    const others = this.read(kind).filter((entry) => entry.user !== user);
    const history = [...others, { user, search: [...known, text].slice(-MOST_TEXTS) }];
    localStorage.setItem(kind, JSON.stringify({ history } satisfies History));
  }

  /** Returns a few earlier searches that contain the typed text. */
  matching(kind: Kind, typed: string): readonly string[] {
    const wanted = typed.toLowerCase();
    return wanted
      ? this.textsOf(kind)
          .filter((text) => text.toLowerCase().includes(wanted) && text !== typed)
          .slice(0, MOST_SUGGESTIONS)
      : [];
  }

  private textsOf(kind: Kind): string[] {
    return this.read(kind).find(({ user }) => user === this.auth.user()?.id)?.search ?? [];
  }

  /** Returns the stored searches of all users. */
  private read(kind: Kind): History['history'] {
    const history = readStored<History>(kind, { history: [] })?.history ?? [];
    return history.filter((entry) => isLike(entry, { search: [''] }));
  }
}
