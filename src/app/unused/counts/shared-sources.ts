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

/**
 * Shares figures among all cards that show the same ones, so that they are requested only once. A `Source` is destroyed
 * with its last card.
 */
@Injectable({ providedIn: 'root' })
export class SharedSources {
  private readonly injector = inject(EnvironmentInjector);
  private readonly shared = new Map<string, Shared>();

  /**
   * Returns the figures for a card. `onLeave` receives a function to call when the card no longer shows them; an effect
   * can pass its `onCleanup`.
   */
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
