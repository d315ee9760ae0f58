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
 * Shares a `Source` among all cards that show the same figures, so that these are requested only once. The source is
 * destroyed with its last card.
 */
@Injectable({ providedIn: 'root' })
export class SharedSources {
  private readonly injector = inject(EnvironmentInjector);
  private readonly shared = new Map<string, Shared>();

  /**
   * Returns the source for a card. Pass a function like `onCleanup` of an effect as `onLeave`: it receives the callback
   * that releases the source.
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
