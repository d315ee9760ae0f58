import { Injectable, inject } from '@angular/core';

import { sameId } from '../../core/ids';
import { Auth } from '../../session/auth';
import { readStored } from '../../session/stored';

type Kind = 'app_search_history' | 'search_history';

/** Oldest first. */
interface History {
  history: { user: number; search: string[] }[];
}

const KEPT = 10;
const OFFERED = 2;

/** What the users of this browser searched for: in lists, and, apart from it, in messages. */
@Injectable({ providedIn: 'root' })
export class SearchHistory {
  private readonly auth = inject(Auth);

  remember(kind: Kind, text: string): void {
    const user = this.auth.user()?.id;
    const known = this.textsOf(kind);
    if (!text || !user || known.includes(text)) {
      return;
    }
    const others = this.read(kind).filter((entry) => !sameId(entry.user, user));
    const history = [...others, { user, search: [...known, text].slice(-KEPT) }];
    localStorage.setItem(kind, JSON.stringify({ history } satisfies History));
  }

  /** The few that hold what has been typed so far. */
  matching(kind: Kind, typed: string): readonly string[] {
    const wanted = typed.toLowerCase();
    return wanted
      ? this.textsOf(kind)
          .filter((text) => text.toLowerCase().includes(wanted) && text !== typed)
          .slice(0, OFFERED)
      : [];
  }

  private textsOf(kind: Kind): string[] {
    return this.read(kind).find(({ user }) => sameId(user, this.auth.user()?.id))?.search ?? [];
  }

  private read(kind: Kind): History['history'] {
    return readStored<History>(kind)?.history ?? [];
  }
}
