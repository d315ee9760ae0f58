import {
  EnvironmentInjector,
  Injectable,
  createEnvironmentInjector,
  inject,
  runInInjectionContext,
} from '@angular/core';

import { Source, SourceName, sources } from './sources';

interface Shared {
  readonly source: Source;
  readonly injector: EnvironmentInjector;
  cards: number;
}

/** What several cards on a page show is asked for once, and followed as long as one of them is there. */
@Injectable({ providedIn: 'root' })
export class SharedSources {
  private readonly injector = inject(EnvironmentInjector);
  private readonly shared = new Map<string, Shared>();

  /** For a card, until it calls what is handed to `onLeave`. */
  show(name: SourceName, box: number, onLeave: (leave: () => void) => void): Source {
    const key = `${name} ${box}`;
    const shared = this.shared.get(key) ?? this.begin(name, box);
    this.shared.set(key, shared);
    shared.cards += 1;
    onLeave(() => {
      shared.cards -= 1;
      if (shared.cards === 0) {
        this.shared.delete(key);
        shared.injector.destroy();
      }
    });
    return shared.source;
  }

  private begin(name: SourceName, box: number): Shared {
    const injector = createEnvironmentInjector([], this.injector);
    return { source: runInInjectionContext(injector, () => sources[name](box)), injector, cards: 0 };
  }
}
